/*
 * Carries out each sync run as one HTTP request and reports its outcome through the events of the
 * base class. A start aborts the previous run, takes a sync ID, prepares the request and hands it
 * to an asynchronous part, which either pushes local changes or pulls in the background. Each run
 * holds its own abort signal, which decides whether its outcome may still be reported.
 */
import {
  areSyncRequestDtosEmpty,
  prepareSyncRequestDtos,
} from '../../../model/store/merge/prepareSyncRequestDtos';
import type { SyncRequestDto } from '../../../model/store/merge/SyncRequestDto';
import type { SyncResponseDto } from '../../../model/store/merge/SyncResponseDto';
import type { SyncTimings } from '../SyncTimings';
import type { SyncTrack } from '../SyncTrack';
import { type SyncAdapter, SyncAdapterError, type SyncAdapterOptions, type SyncRun } from './SyncAdapter';
import { SyncAdapterBase } from './SyncAdapterBase';
import { SyncHttpClient, SyncHttpError } from './SyncHttpClient';

interface Options extends SyncAdapterOptions {
  serviceOrigin: string;
  timings: SyncTimings;
  track: SyncTrack;
}

/** Syncs over HTTP. At most one run is in flight, and an aborted run emits no event. */
export class HttpSyncAdapter extends SyncAdapterBase implements SyncAdapter {
  readonly type = 'HTTP';
  private _authToken: string | null = null;
  private _running: AbortController | undefined;

  constructor(private readonly _options: Options) {
    super(_options.store);
  }

  sync(run: SyncRun): boolean {
    return this._start({ ...run, isRecoverySync: false });
  }

  recoverySync(): void {
    // `allowEmpty` keeps the check for an empty request from skipping the recovery.
    this._start({ allowEmpty: true, isFirstSync: false, isRecoverySync: true });
  }

  canTryToConnect(): boolean {
    return true;
  }

  /**
   * Aborts the run in flight, which was started with the previous token. The new token applies
   * from the next start.
   */
  setAuthToken(token: string | null): void {
    this._authToken = token;
    this.close();
  }

  reconnect(): void {}

  reopen(): void {}

  close(): void {
    // Aborting a run that has already ended does nothing, so `_running` needn't be cleared.
    this._running?.abort();
  }

  setApplicationIsActiveted(): void {}

  setApplicationIsDeactivated(): void {}

  destroy(): void {
    this._events.off();
    // Besides aborting the run, the missing token makes any later start stop before it sends a
    // request.
    this.setAuthToken(null);
  }

  private _start(run: SyncRun): boolean {
    // This comes before the checks below, so the previous run ends even if this start sends
    // nothing.
    this.close();
    const authToken = this._authToken;
    if (authToken === null) {
      this._reportError({ status: SyncAdapterError.LOGGED_OUT });
      // The error event has already been emitted at this point, and false would mean that none
      // follows.
      return true;
    }
    const { store, updateAndGetNextClientSyncCounter, serviceOrigin, timings } = this._options;
    const { isFirstSync, isRecoverySync = false } = run;
    // The request needs the ID, so one is taken even if the request then turns out to be empty and
    // isn't sent.
    const syncId = updateAndGetNextClientSyncCounter();
    const request = prepareSyncRequestDtos({ store, syncId, isFirstSync, isRecoverySync });
    if (!run.allowEmpty && areSyncRequestDtosEmpty(request)) return false;

    const running = new AbortController();
    this._running = running;
    const { signal } = running;
    const client = new SyncHttpClient({ serviceOrigin, authToken, signal, timeout: timings.request });
    void this._run(client, request, run, signal);
    return true;
  }

  private async _run(
    client: SyncHttpClient,
    request: SyncRequestDto,
    run: SyncRun,
    signal: AbortSignal,
  ): Promise<void> {
    const { track, store } = this._options;
    const { allowEmpty = false, isRecoverySync = false } = run;
    const isInBackground = run.isFirstSync || run.forceBackgroundSync;
    const name = isInBackground ? 'sync bgsync' : 'not first sync non-bgsync';
    const since = isRecoverySync ? 0 : store.lastUpdateDate;
    track.trackEvent(`${name} start`, { lastUpdateDate: since });
    let response: unknown;
    try {
      // A background pull passes on only the date, so the local changes in `request` are not sent
      // by such a run.
      response = await (isInBackground ? client.pullInBackground(since) : client.push(request, since));
    } catch (error) {
      if (!(error instanceof SyncHttpError)) throw error;
      if (signal.aborted) return;
      const { status } = error;
      track.trackEvent(`${name} end`, { lastUpdateDate: since, responseError: status });
      const isTimedOut = status === SyncAdapterError.TIMEOUT;
      this._reportError({ status, ...(isTimedOut && { syncOptions: { allowEmpty, isRecoverySync } }) });
      return;
    }
    // The run can also be aborted after its response has arrived, so a successful request needs
    // this check too.
    if (signal.aborted) return;
    // The response is still unvalidated here. These two values are used just for tracking, and the
    // fallback object keeps a null response from throwing.
    const { lastUpdateDate, syncId } = (response ?? {}) as Partial<SyncResponseDto>;
    track.trackEvent(`${name} end`, {
      lastUpdateDate: since,
      responseError: null,
      responseDataLastUpdateDate: lastUpdateDate,
      responseDataSyncId: syncId,
    });
    this._reportResponse(response, { since, isRecoverySync });
  }
}
