/** An answer of the service that is no success. */
export class HttpError extends Error {
  override readonly name = 'HttpError';
  readonly status: number;

  constructor(
    readonly response: Response,
    /** The answer's `error_code`; 0 when it has none. */
    readonly errorCode: number,
    message = `HTTP request failed with ${response.status}`,
    /** The answer itself, when it was JSON. */
    readonly payload?: Readonly<Record<string, unknown>>,
  ) {
    super(message);
    this.status = response.status;
  }
}
