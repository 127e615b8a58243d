/** A start-up failure whose message is printed for the user, without a stack trace. */
export class ServiceStartError extends Error {
  override readonly name = 'ServiceStartError';
}
