import type { SyncStore } from '../../model/store/SyncStore';
import { DebouncedCall } from './DebouncedCall';
import type { SyncSession } from './SyncSession';
import type { SyncTimings } from './SyncTimings';
import type { SyncTrack } from './SyncTrack';
import type { SyncAdapter, SyncOptions } from './transport/SyncAdapter';

interface Options {
  auth: SyncSession;
  store: SyncStore;
  track: SyncTrack;
  timings: SyncTimings;
  chooseAdapter: () => SyncAdapter;
  /** Called when a run starts, and when it ends early because there was nothing to send. */
  onChange: () => void;
  /** Called if a run has had no response for `timings.stall`. */
  onStall: () => void;
  /** Returns false if there is no outage. */
  pingInOutage: () => boolean;
}

/**
 * Decides when a sync run (one request and its response) starts. Only one run is in flight at a time, unless
 * a run has had no response for `timings.overlap`.
 */
export class SyncScheduler {
  private readonly _runLater: DebouncedCall<[Required<SyncOptions>]>;
  private readonly _retryLater: DebouncedCall<[SyncOptions]>;
  private readonly _allowOverlapLater: DebouncedCall<[]>;
  private readonly _reportStallLater: DebouncedCall<[]>;
  private _lastRun: Required<SyncOptions> | undefined;
  private _lastAdapter: SyncAdapter | undefined;
  private _canOverlap = false;

  constructor(private readonly _options: Options) {
    const { push, pushMax, retry, overlap, stall } = _options.timings;
    this._runLater = new DebouncedCall((options) => this._run(options), push, pushMax);
    this._retryLater = new DebouncedCall((options) => this.request(options), retry);
    this._allowOverlapLater = new DebouncedCall(() => {
      this._canOverlap = true;
    }, overlap);
    this._reportStallLater = new DebouncedCall(_options.onStall, stall);
  }

  /**
   * Requests a run. A push is debounced, while a pull or a recovery sync starts immediately. The call is
   * ignored while a run is in flight; `SyncBase` requests another push after the response if one is needed.
   */
  request({
    isRecoverySync = false,
    allowEmpty = isRecoverySync,
    forceBackgroundSync = false,
  }: SyncOptions = {}): void {
    if (!this._canRun()) return;
    this._retryLater.cancel();
    this._runLater.call({ isRecoverySync, allowEmpty, forceBackgroundSync });
    if (allowEmpty) this._runLater.flush();
  }

  /** Requests a run after the retry delay. */
  retryLater(options: SyncOptions): void {
    this._retryLater.call(options);
  }

  /**
   * Starts the run in flight again, after an outage in which its request or its response was probably lost, or
   * goes on waiting for it if that is safer. Returns false if no run is in flight.
   */
  restart(): boolean {
    const { store } = this._options;
    if (!store.isSyncing || !this._lastRun) return false;
    // An aborted HTTP push may still be delivered, and after the next push it would undo later edits.
    const mayPush = store.isDirty() && !store.isFirstSync;
    if (this._lastAdapter?.type === 'HTTP' && mayPush) return true;
    this.finish();
    this.request({ ...this._lastRun, allowEmpty: true });
    return true;
  }

  cancelRetry(): void {
    this._retryLater.cancel();
  }

  /** Marks the current run as finished, whether it succeeded or failed. */
  finish(): void {
    this._allowOverlapLater.cancel();
    this._reportStallLater.cancel();
    this._canOverlap = false;
    this._options.store.isSyncing = false;
  }

  cancel(): void {
    this._runLater.cancel();
    this._retryLater.cancel();
    this._allowOverlapLater.cancel();
    this._reportStallLater.cancel();
  }

  private _canRun(): boolean {
    const { auth, store } = this._options;
    return auth.isLoggedIn() && (!store.isSyncing || this._canOverlap);
  }

  private _run(run: Required<SyncOptions>): void {
    if (!this._canRun()) return;
    const { store, track, chooseAdapter, onChange, pingInOutage } = this._options;
    // Every edit leads to a push, and preparing one takes longer the more records are unsynced.
    if (!run.allowEmpty && pingInOutage()) return;
    this._canOverlap = false;
    store.isSyncing = true;
    this._lastRun = run;
    this._allowOverlapLater.call();
    this._reportStallLater.call();
    onChange();

    const adapter = chooseAdapter();
    this._lastAdapter = adapter;
    track.trackRequest({
      adapterType: adapter.type,
      isRecoverySync: run.isRecoverySync,
      allowEmpty: run.allowEmpty,
      previousSyncId: store.lastServerSyncId,
      previousLastUpdateDate: store.lastUpdateDate,
    });
    if (run.isRecoverySync) {
      adapter.recoverySync();
    } else if (!adapter.sync({ ...run, isFirstSync: store.isFirstSync })) {
      this.finish();
      onChange();
    }
  }
}
