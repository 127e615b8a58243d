import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';
import { logError } from '../../../base/logError';
import { AUTH_HEADER } from '../../../model/config/service';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { createMetaHeaders } from '../../../model/http/createAuthHeaders';
import type { SyncRequestDto } from '../../../model/store/merge/SyncRequestDto';
import { SyncAdapterError } from './SyncAdapter';

export class SyncHttpError extends Error {
  constructor(readonly status: SyncAdapterError) {
    super(SyncAdapterError[status]);
  }
}

interface Options {
  serviceOrigin: string;
  authToken: string;
  /** Aborts all requests in flight. */
  signal: AbortSignal;
  /** The timeout of each request, in milliseconds. */
  timeout: number;
}

interface Request {
  /** The name of the request in log messages. */
  operation: string;
  method: 'GET' | 'POST';
  path: string;
  query?: URLSearchParams;
  body?: string;
}

interface HttpResult {
  status: number;
  /** The parsed body. Only set for a successful response. */
  data?: unknown;
}

/** Times are in seconds. */
const BackgroundJob = z.object({
  task_id: z.string(),
  polling_interval: z.number().nonnegative(),
  total_timeout: z.number(),
});

/** These statuses mean that the service is busy. They must lead to a retry, not to a sign-out. */
const BUSY_STATUSES: readonly number[] = [408, 425, 429];

function toAdapterError(status: number): SyncAdapterError {
  if (status === 400) return SyncAdapterError.BAD_REQUEST;
  if (status >= 500 || BUSY_STATUSES.includes(status)) return SyncAdapterError.INTERNAL_SERVER_ERROR;
  if (status > 400) return SyncAdapterError.UNAUTHORIZED;
  return SyncAdapterError.UNKNOWN_ERROR;
}

/** Sends the HTTP requests of one sync run. Every failure is thrown as a `SyncHttpError`. */
export class SyncHttpClient {
  constructor(private readonly _options: Options) {}

  /** Sends the local changes and returns the remote changes since `updatedSince`. */
  async push(request: SyncRequestDto, updatedSince: number): Promise<unknown> {
    return this._fetchData({
      operation: 'push',
      method: 'POST',
      path: SERVICE_PATHS.sync,
      query: createQuery(updatedSince),
      body: JSON.stringify(request),
    });
  }

  /** Starts a job on the service that collects the changes since `updatedSince`, and polls for its result. */
  async pullInBackground(updatedSince: number): Promise<unknown> {
    const operation = 'pullInBackground';
    const query = createQuery(updatedSince);
    const data = await this._fetchData({ operation, method: 'GET', path: SERVICE_PATHS.syncJob, query });
    const job = BackgroundJob.safeParse(data);
    if (!job.success) throw this._report(job.error, operation);
    return this._pollResult(job.data);
  }

  private async _pollResult(job: z.output<typeof BackgroundJob>): Promise<unknown> {
    const operation = 'pollResult';
    const path = `${SERVICE_PATHS.syncJobResult}/${encodeURIComponent(job.task_id)}`;
    const start = performance.now();
    for (;;) {
      const { status, data } = await this._fetch({ operation, method: 'GET', path });
      if (status === 200) return data;
      if (status !== 404) throw this._toError(status, operation);
      if (performance.now() - start > job.total_timeout * 1000) {
        throw this._report(new Error(`timed out after ${job.total_timeout} seconds`), operation);
      }
      await this._wait(job.polling_interval * 1000);
    }
  }

  private async _fetchData(request: Request): Promise<unknown> {
    const { status, data } = await this._fetch(request);
    if (status < 200 || status > 299) throw this._toError(status, request.operation);
    return data;
  }

  private async _fetch({ operation, method, path, query, body }: Request): Promise<HttpResult> {
    const { serviceOrigin, authToken, signal, timeout } = this._options;
    const request = new AbortController();
    const abort = () => request.abort();
    signal.addEventListener('abort', abort);
    let isTimedOut = false;
    const timer = setTimeout(() => {
      isTimedOut = true;
      abort();
    }, timeout);
    try {
      const response = await fetch(`${serviceOrigin}${path}${query ? `?${query}` : ''}`, {
        method,
        headers: {
          'Content-Type': 'application/json; charset=UTF-8',
          [AUTH_HEADER]: authToken,
          ...createMetaHeaders(),
        },
        signal: request.signal,
        ...(body !== undefined && { body }),
      });
      if (response.ok) return { status: response.status, data: await response.json() };
      // An unread body would keep the connection busy.
      await response.body?.cancel();
      return { status: response.status };
    } catch (error) {
      if (signal.aborted) throw new SyncHttpError(SyncAdapterError.ABORT);
      if (isTimedOut) throw new SyncHttpError(SyncAdapterError.TIMEOUT);
      if (error instanceof SyntaxError)
        throw this._report(new Error('The response is not valid JSON'), operation);
      throw new SyncHttpError(SyncAdapterError.NETWORK_UNAVAILABLE);
    } finally {
      clearTimeout(timer);
      signal.removeEventListener('abort', abort);
    }
  }

  private async _wait(time: number): Promise<void> {
    try {
      await wait(time, undefined, { signal: this._options.signal });
    } catch {
      throw new SyncHttpError(SyncAdapterError.ABORT);
    }
  }

  private _toError(status: number, operation: string): SyncHttpError {
    const error = toAdapterError(status);
    return error === SyncAdapterError.UNKNOWN_ERROR
      ? this._report(new Error(`Status ${status}`), operation)
      : new SyncHttpError(error);
  }

  private _report(error: unknown, operation: string): SyncHttpError {
    logError(error, `SyncHttpAdapter - ${operation}()`);
    return new SyncHttpError(SyncAdapterError.UNKNOWN_ERROR);
  }
}

function createQuery(updatedSince: number): URLSearchParams {
  return new URLSearchParams({
    updatedSince: String(updatedSince),
    // A client that already has records also needs the deleted ones, so that it can remove them.
    includeNonVisible: String(updatedSince !== 0),
  });
}
