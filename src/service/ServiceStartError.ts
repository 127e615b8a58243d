/** Why the service can't start, in one sentence for the person who started it. */
export class ServiceStartError extends Error {
  override readonly name = 'ServiceStartError';
}
