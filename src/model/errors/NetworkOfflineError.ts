/** If thrown during start-up, this error shows the offline page instead of the crash page. */
export class NetworkOfflineError extends Error {
  override readonly name = 'NetworkOfflineError';

  constructor() {
    super('Network is offline');
  }
}
