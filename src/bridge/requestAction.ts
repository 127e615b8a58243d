import type { PageChannel } from '../base/PageChannel';
import type { IpcActionResult } from '../model/ipc/IpcActionResult';

/** The result of a wrapped request; the main process keeps its own error text. */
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
