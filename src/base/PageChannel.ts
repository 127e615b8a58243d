/** How a page talks to the main process. Arguments and answers are plain data: maps, sets, null and undefined keep their shape. */
export interface PageChannel {
  /** "darwin" on macOS, "win32" on Windows. */
  readonly platform: string;
  readonly osVersion: string;
  /** One-way; messages of one page arrive in the order it sent them, blocking reads included. */
  send(message: string, ...parameters: unknown[]): void;
  /** The page waits for the answer. */
  read(message: string, ...parameters: unknown[]): unknown;
  /** Rejects when the handler failed. */
  request(message: string, ...parameters: unknown[]): Promise<unknown>;
  /** Returns the function that unsubscribes. */
  on(message: string, listener: (...parameters: never[]) => void): () => void;
}
