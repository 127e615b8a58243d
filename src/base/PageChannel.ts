/**
 * A page's IPC channel to the main process. Arguments and responses must be plain data; maps, sets, null and
 * undefined are preserved.
 */
export interface PageChannel {
  /** "darwin" on macOS, "win32" on Windows. */
  readonly platform: string;
  readonly osVersion: string;
  /**
   * Sends a one-way message. A page's messages, including blocking reads, arrive in the order they were sent.
   */
  send(message: string, ...parameters: unknown[]): void;
  /** Sends a synchronous request, which blocks the page until the response arrives. */
  read(message: string, ...parameters: unknown[]): unknown;
  /** Like several calls of `read` without parameters, but the page waits only once. */
  readAll(messages: readonly string[]): unknown[];
  /**
   * Like `read`, but without blocking the page. Unlike `request`, it is made for megabytes, and rejects only if the
   * page is being closed or the handler throws.
   */
  load(message: string, ...parameters: unknown[]): Promise<unknown>;
  /** Sends an asynchronous request. Rejects if the handler in the main process throws. */
  request(message: string, ...parameters: unknown[]): Promise<unknown>;
  /** Returns the function that unsubscribes. */
  on(message: string, listener: (...parameters: never[]) => void): () => void;
}
