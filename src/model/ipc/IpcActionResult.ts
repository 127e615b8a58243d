/** The response of a handler wrapped in `wrapDesktopIpcAction`. `error` is set if and only if it failed. */
export interface IpcActionResult<T = unknown> {
  result?: T | undefined;
  error?: string | number | undefined;
}
