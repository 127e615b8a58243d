import { logError } from '../../base/logError';
import type { IpcActionResult } from '../../model/ipc/IpcActionResult';

function describeError(error: unknown): string | number {
  if (typeof error === 'string' || typeof error === 'number') return error;
  if (error instanceof Error) return `${error.message}\n${error.stack}`;
  return 'NOT_INITIALIZED_ID';
}

/** Wraps a handler so that it resolves with `{ result }` or `{ error }` instead of throwing across IPC. */
export function wrapDesktopIpcAction<P extends unknown[], T>(
  handler: (...parameters: P) => T | Promise<T>,
): (...parameters: P) => Promise<IpcActionResult<T>> {
  return async (...parameters) => {
    try {
      return { result: await handler(...parameters) };
    } catch (error) {
      logError(error, handler.name || 'wrapDesktopIpcAction');
      return { error: describeError(error) };
    }
  };
}
