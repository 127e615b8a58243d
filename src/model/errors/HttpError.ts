/** An unsuccessful HTTP response from the service. */
export class HttpError extends Error {
  override readonly name = 'HttpError';
  readonly status: number;

  constructor(
    readonly response: Response,
    /** The response's `error_code`, or 0 if it has none. */
    readonly errorCode: number,
    message = `HTTP request failed with ${response.status}`,
    /** The response body, if it was JSON. */
    readonly payload?: Readonly<Record<string, unknown>>,
  ) {
    super(message);
    this.status = response.status;
  }
}
