import { logError } from '../../../../base/logError';
import { fetchUncached } from '../../../kit/utils/fetchUncached';
import {
  CalendarGoogleRestAdapterErrorStatus,
  createCalendarGoogleRestAdapterError,
} from './CalendarGoogleRestAdapterError';
import { createHeaders } from './GoogleCalendarApiUrls';

const LOG_PLACE = 'CalendarGoogleRestAdapterFetcherFetchLoopBuilder';

export enum ResponseStatus {
  INVALID_CREDENTIALS = 401,
  PERMISSION_DENIED_OR_LIMIT_EXCEEDED = 403,
  NOT_FOUND = 404,
  ID_ALREADY_EXISTS = 409,
  GONE = 410,
  PRECONDITION_FAILED = 412,
  GOOGLE_SERVER_ERROR = 500,
}

interface Page {
  readonly nextPageToken?: string;
  readonly nextSyncToken?: string;
}

interface SyncTokenAccess {
  get(): string | null;
  set(token: string | null): void;
}

export function throwUnsupportedResponseStatus(status: number, method: string): never {
  logError(`Unsupported status ${status}`, `${LOG_PLACE}#${method}()`);
  throw createCalendarGoogleRestAdapterError(CalendarGoogleRestAdapterErrorStatus.UNKNOWN_ERROR);
}

async function isScopeInsufficient(response: Response): Promise<boolean> {
  try {
    const body = (await response.json()) as { error?: { details?: { reason?: string }[] } };
    return body.error?.details?.[0]?.reason === 'ACCESS_TOKEN_SCOPE_INSUFFICIENT';
  } catch {
    return false;
  }
}

/** Throws for every status that ends the request. Returns whether Google asks for a full sync. */
export async function runResponseStatusEffect(response: Response, url: URL): Promise<boolean> {
  const { status } = response;
  const place = `runResponseStatusEffect() - ${url.pathname}`;
  const name = ResponseStatus[status];
  if (name) logError(name, place);
  const Errors = CalendarGoogleRestAdapterErrorStatus;
  switch (status) {
    case ResponseStatus.INVALID_CREDENTIALS:
      throw createCalendarGoogleRestAdapterError(Errors.INVALID_CREDENTIALS);
    case ResponseStatus.PERMISSION_DENIED_OR_LIMIT_EXCEEDED:
      throw createCalendarGoogleRestAdapterError(
        (await isScopeInsufficient(response))
          ? Errors.ACCESS_TOKEN_SCOPE_INSUFFICIENT
          : Errors.LIMIT_EXCEEDED,
      );
    case ResponseStatus.NOT_FOUND:
      throw createCalendarGoogleRestAdapterError(Errors.NOT_FOUND);
    case ResponseStatus.ID_ALREADY_EXISTS:
    case ResponseStatus.PRECONDITION_FAILED:
      logError(`Unsupported status ${status}`, place);
      throw createCalendarGoogleRestAdapterError(Errors.UNKNOWN_ERROR);
    case ResponseStatus.GOOGLE_SERVER_ERROR:
      throw createCalendarGoogleRestAdapterError(Errors.SERVER_ERROR);
    default:
      return status === ResponseStatus.GONE;
  }
}

/** Reads all pages of a Google resource. */
export class CalendarGoogleRestAdapterFetcherFetchLoopBuilder {
  private _syncToken: SyncTokenAccess | null = null;

  constructor(
    private readonly _accessToken: string,
    private readonly _url: string,
    private readonly _signal?: AbortSignal,
  ) {}

  /** Reads only what has changed since the sync token was stored. */
  setSyncToken(access: SyncTokenAccess): this {
    this._syncToken = access;
    return this;
  }

  /** Returns the results of `readPage`, without those that are undefined. */
  async fetch<Body extends object, Result>(readPage: (body: Body) => Result | undefined): Promise<Result[]> {
    let results: Result[] = [];
    let pageToken: string | undefined;
    for (;;) {
      const url = new URL(this._url);
      const syncToken = this._syncToken?.get();
      if (syncToken) url.searchParams.set('syncToken', syncToken);
      if (pageToken) url.searchParams.set('pageToken', pageToken);
      const response = await this._send(url);
      const mustSyncFully = await runResponseStatusEffect(response, url);
      if (mustSyncFully && syncToken) {
        // The pages so far belong to the expired token, so start again from the first page.
        this._syncToken?.set(null);
        results = [];
        pageToken = undefined;
        continue;
      }
      if (!response.ok) throwUnsupportedResponseStatus(response.status, 'create');

      const body = (await response.json()) as Body & Page;
      const result = readPage(body);
      if (result !== undefined) results.push(result);
      pageToken = body.nextPageToken;
      if (pageToken) continue;
      if (this._syncToken) this._storeSyncToken(body.nextSyncToken, url);
      return results;
    }
  }

  private async _send(url: URL): Promise<Response> {
    try {
      return await fetchUncached(url, {
        headers: createHeaders(this._accessToken),
        signal: this._signal ?? null,
      });
    } catch (error) {
      this._signal?.throwIfAborted();
      const networkError = createCalendarGoogleRestAdapterError(
        CalendarGoogleRestAdapterErrorStatus.NETWORK_ERROR,
      );
      networkError.cause = error;
      throw networkError;
    }
  }

  private _storeSyncToken(token: string | undefined, url: URL): void {
    if (!token) {
      logError(
        "Got response without 'nextPageToken' or 'nextSyncToken'",
        `${LOG_PLACE}#create() - ${url.pathname}`,
      );
      throw createCalendarGoogleRestAdapterError(CalendarGoogleRestAdapterErrorStatus.SERVER_ERROR);
    }
    this._syncToken?.set(token);
  }
}
