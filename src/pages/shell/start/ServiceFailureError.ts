/** If thrown during start-up, this error shows `ServiceFailure` instead of the crash page. */
export class ServiceFailureError extends Error {
  override readonly name = 'ServiceFailureError';

  /** `recovery` resolves when the service works again. */
  constructor(readonly recovery: Promise<unknown>) {
    super('The service responds with errors');
  }
}
