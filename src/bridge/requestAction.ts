import type { PageChannel } from '../base/PageChannel';
import type { IpcActionResult } from '../model/ipc/IpcActionResult';

/**
 * Calls a handler that is wrapped in `wrapDesktopIpcAction`. On failure it throws `failureText`, not the main
 * process's error message.
 */
export async function requestAction<T>(
  channel: PageChannel,
  message: string,
  failureText: string | undefined,
  ...parameters: unknown[]
): Promise<T> {
  const { result, error } = (await channel.request(message, ...parameters)) as IpcActionResult<T>;
  if (error !== undefined) throw new Error(failureText);
  return result as T;
}
