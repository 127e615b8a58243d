/** An error that callers can identify by `type` (the subsystem) and `code`. */
export class VelmoError extends Error {
  override readonly name: string = 'VelmoError';
  readonly code: unknown = undefined;

  constructor(
    readonly type: string,
    message = '',
  ) {
    super(message);
  }

  override toString(): string {
    return `VelmoError: ${this.message}`;
  }
}
