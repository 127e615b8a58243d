/** The answer to a wrapped request: it failed exactly when `error` is present. */
export interface IpcActionResult<T = unknown> {
  result?: T | undefined;
  error?: string | number | undefined;
}
