/*
 * Turns sync requests, responses, errors and socket changes into log entries, each written to the
 * console and stored as a breadcrumb. The tracking methods choose the level and fields, then pass
 * them to one private method that formats both outputs. A running request count is the only state;
 * it ties later entries to the latest request.
 */
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import {
  SyncAdapterError,
  type SyncAdapterType,
  type SyncErrorEvent,
  type SyncFetchEvent,
} from './transport/SyncAdapter';

type LogFields = Record<string, unknown>;

/**
 * `SyncScheduler` fills this in before it calls the adapter, so the previous values show the
 * store's state before the response.
 */
interface RequestTrace {
  adapterType: SyncAdapterType;
  isRecoverySync: boolean;
  allowEmpty: boolean;
  previousSyncId: number;
  previousLastUpdateDate: number;
}

/** These errors are part of normal operation and are not logged. */
const QUIET_ERRORS: readonly SyncAdapterError[] = [
  SyncAdapterError.ABORT,
  SyncAdapterError.LOGGED_OUT,
  SyncAdapterError.NETWORK_UNAVAILABLE,
];

/** The record kinds whose status codes are logged. */
const TRACED_KINDS = ['attachment', 'category', 'label', 'task'] as const;

/** Logs the sync engine's activity to the console and as breadcrumbs for error reports. */
export class SyncTrack {
  /**
   * Grows only in `trackRequest`. If runs overlap, a late response is logged with the newer run's
   * count.
   */
  private _requestCount = 0;

  trackRequest(request: RequestTrace): void {
    this._log('info', 'SYNC2 REQ', {
      adapterType: request.adapterType,
      isRecoverySync: request.isRecoverySync || undefined,
      allowEmpty: request.allowEmpty || undefined,
      'previous syncId': request.previousSyncId,
      'previous lastUpdateDate': request.previousLastUpdateDate,
      'sync request count': ++this._requestCount,
    });
  }

  /**
   * Joins one status code per kind, in the order of `TRACED_KINDS`: a label code of 3 among zeros
   * gives '0030'. Success needs exactly four zeros, so adding a kind means changing that literal
   * too.
   */
  trackResponse(clientSyncCounter: number, { adapterType, isRecoverySync, response }: SyncFetchEvent): void {
    const status = TRACED_KINDS.map((kind) => response.models[kind].statusCode).join('');
    const isSuccess = status === '0000';
    if (!isSuccess) VelmoErrorReporter.setTag('sync statusCode error', 'true');
    this._log(isSuccess ? 'info' : 'error', 'SYNC2 RES', {
      adapterType,
      isRecoverySync: isRecoverySync || undefined,
      syncId: typeof response.syncId === 'number' ? response.syncId : 'NONE',
      clientSyncCounter,
      lastUpdateDate: response.lastUpdateDate,
      'sync status': status,
      'sync request count': this._requestCount,
    });
  }

  /**
   * Quiet errors return before anything is written, so they leave no breadcrumb either.
   */
  trackResponseError(clientSyncCounter: number, { adapterType, status }: SyncErrorEvent): void {
    if (QUIET_ERRORS.includes(status)) return;
    const name = SyncAdapterError[status];
    // The engine explains a sign-out in plain words.
    const level = status === SyncAdapterError.UNAUTHORIZED ? 'info' : 'error';
    this._log(level, 'SYNC2 RES ERROR', { adapterType, clientSyncCounter, SyncAdapterError: name });
  }

  trackFallback(clientSyncCounter: number): void {
    this._log('info', 'SYNC2 ASK HTTP FALLBACK', { clientSyncCounter });
  }

  trackWebSocketStatus(status: string, code?: string): void {
    this._log('info', 'SYNC2 WS STATUS', { status, code, 'sync request count': this._requestCount });
  }

  trackEvent(event: string, fields: LogFields = {}): void {
    this._log('info', 'SYNC2 EVENT', { event, ...fields });
  }

  private _log(level: 'info' | 'error', message: string, fields: LogFields): void {
    // Seconds since the process started, with two decimals.
    const seconds = `${Math.floor(performance.now() / 10) / 100}s`;
    // Drops only undefined, which is why callers write `|| undefined` to hide a false flag; null,
    // 0 and false stay.
    const present = Object.entries(fields).filter(([, value]) => value !== undefined);
    const list = present.map(([name, value]) => `${JSON.stringify(name)}: ${JSON.stringify(value)}`);
    // An entry might read: SYNC2 EVENT - "event": "x" - 12.34s. Without fields, the part between
    // the dashes is left out.
    console[level]([message, ...(list.length > 0 ? [`- ${list.join(', ')} -`] : []), seconds].join(' '));
    VelmoErrorReporter.addBreadcrumb({
      category: 'sync',
      level,
      message,
      data: { ...Object.fromEntries(present), secondsSinceLoad: seconds },
    });
  }
}
