import { Cleanup } from '../../base/Cleanup';
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { logError, logErrorBound } from '../../base/logError';
import { readSyncStore } from '../../bridge/readSyncStore';
import { mapKinds } from '../../model/store/mapKinds';
import type { PerKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
import { SyncEventEmitter } from '../../model/store/SyncEventEmitter';
import type { StoreUpdates } from '../../model/store/SyncIpcUpdate';
import { SyncStore } from '../../model/store/SyncStore';
import type { RecordsByKind, SyncStoreEvents } from '../../model/store/SyncStoreEvents';
import type { SyncStoreSnapshot } from '../../model/store/SyncStoreSnapshot';
import { TYPES } from '../../model/store/TYPES';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import { applySyncResponse } from './applySyncResponse';
import type { LocalDatabaseAdapter } from './disk/LocalDatabaseAdapter';
import { LocalEdits, type UnsyncedRecord } from './LocalEdits';
import { SyncScheduler } from './SyncScheduler';
import type { SyncSession } from './SyncSession';
import type { SyncTimings } from './SyncTimings';
import type { SyncTrack } from './SyncTrack';
import type { ServiceProbe, ServiceProbeEvents } from './transport/ServiceProbe';
import {
  type SyncAdapter,
  SyncAdapterError,
  type SyncAdapterOptions,
  type SyncErrorEvent,
  type SyncFetchEvent,
} from './transport/SyncAdapter';
import type { WebSocketAdapterOptions } from './transport/WebSocketSyncAdapter';

/** If the store is still dirty after this many consecutive responses, a sync loop is logged. */
const MAX_DIRTY_RESPONSES = 20;

/** The errors that can occur without any response from the service. */
const ERRORS_WITHOUT_RESPONSE: ReadonlySet<SyncAdapterError> = new Set([
  SyncAdapterError.NETWORK_UNAVAILABLE,
  SyncAdapterError.TIMEOUT,
  SyncAdapterError.ABORT,
  SyncAdapterError.LOGGED_OUT,
  SyncAdapterError.NEEDS_HTTP_FALLBACK,
]);

export interface SyncDependencies {
  auth: SyncSession;
  track: SyncTrack;
  timings: SyncTimings;
  createHttpAdapter(options: SyncAdapterOptions): SyncAdapter;
  createWebSocketAdapter(options: WebSocketAdapterOptions): SyncAdapter;
  createProbe(events: ServiceProbeEvents): ServiceProbe;
  createLocalDatabase(store: SyncStore, edits: LocalEdits, onLateStash: () => void): LocalDatabaseAdapter;
}

/**
 * The sync engine. It applies local changes to the store, sends them to the service and merges the responses.
 */
export class SyncBase {
  private readonly _cleanup = new Cleanup();
  private readonly _store = new SyncStore();
  private readonly _edits = new LocalEdits(this._store);
  private readonly _events = new SyncEventEmitter<SyncStoreEvents>();
  /** Emits when a sync run ends: true if a response was applied, false if the run failed. */
  private readonly _outcomes = createSingleEventEmitter<boolean>();
  private readonly _auth: SyncSession;
  private readonly _track: SyncTrack;
  private readonly _timings: SyncTimings;
  private readonly _database: LocalDatabaseAdapter;
  private readonly _http: SyncAdapter;
  private readonly _webSocket: SyncAdapter;
  private readonly _probe: ServiceProbe;
  private readonly _scheduler: SyncScheduler;

  private _updateVersion = 0;
  private _firstSyncStart = performance.now();
  private _readyEventSent = false;
  private _dirtyResponseCount = 0;
  /** The number of consecutive invalid responses. A successful recovery sync does not reset it. */
  private _badResponseCount = 0;
  /**
   * The sync ID of the latest request that the service rejected. A recovery sync discards the edits it sent.
   */
  private _rejectedSyncId = 0;
  private _hasLastRunFailed = false;
  private _isSigningOut = false;
  private _isLoaded = false;

  constructor(dependencies: SyncDependencies) {
    const store = this._store;
    this._auth = dependencies.auth;
    this._track = dependencies.track;
    this._timings = dependencies.timings;
    this._database = dependencies.createLocalDatabase(store, this._edits, () =>
      this._reapplyStashedRecords(),
    );
    const updateAndGetNextClientSyncCounter = () => ++store.clientSyncCounter;
    this._http = dependencies.createHttpAdapter({ store, updateAndGetNextClientSyncCounter });
    this._webSocket = dependencies.createWebSocketAdapter({
      store,
      updateAndGetNextClientSyncCounter,
      events: this._events,
      // Abort any HTTP push in flight. If it arrived after this request, it would restore older values.
      onRequest: () => this._http.close(),
      onAuthenticated: () => {
        // Otherwise no request is needed, because the service sends a new socket the changes that it missed.
        if (this._hasLastRunFailed || store.isDirty()) this.syncWithoutActivate();
      },
      onConnectionLost: () => this._probe.start(),
    });
    this._probe = dependencies.createProbe({
      onUnreachable: () => this._emitConnectivity(),
      onReachable: (wasOutage) => {
        // Without an outage, a run in flight only takes long, and another request would slow the service further.
        if (wasOutage) this.reconnect();
        else this._webSocket.reopen();
      },
    });
    this._scheduler = new SyncScheduler({
      auth: dependencies.auth,
      store,
      track: dependencies.track,
      timings: dependencies.timings,
      chooseAdapter: () => (this._webSocket.canTryToConnect() ? this._webSocket : this._http),
      onChange: () => this._emitConnectivity(),
      onStall: () => this._probe.start(),
      // Once the service responds to a ping, the probe starts a sync.
      pingInOutage: () => this._probe.pingInOutage(),
    });
  }

  /** Loads the store from disk while the process handles other events. Call it only before `start`. */
  async load(): Promise<void> {
    await this._database.loadInSlices();
    this._isLoaded = true;
  }

  /**
   * Loads the store from disk synchronously, unless `load` has done so. A page that read the store before the
   * load would show its loading screen forever.
   */
  start(): void {
    if (!this._isLoaded) this._database.load();
    this._track.trackEvent('normal case');
    this._updateAdaptersAuthToken();
    this._listen();
    const hasData = this._store.lastUpdateDate !== 0;
    if (hasData && this._auth.isLoggedIn()) {
      this._sendReady();
      this._reapplyStashedRecords();
    }
    this.sync({ allowEmpty: true, withoutActivate: !hasData });
  }

  /** Returns the store's live maps without copying them. */
  read(): SyncStoreSnapshot {
    return readSyncStore(this._store, this._updateVersion);
  }

  /**
   * Applies changed records. The caller must already have marked edited records as dirty. A window also passes
   * the copies that the records replaced in its mirror, which show what it changed.
   */
  update(changes: StoreUpdates, replaced: StoreUpdates = {}): void {
    const changedIds = mapKinds(() => new Set<string>());
    const removedIds = mapKinds(() => new Set<string>());
    for (const kind of TYPES) {
      const shown = new Map(Array.from<StoreRecord>(replaced[kind] ?? []).map((copy) => [copy.id, copy]));
      for (const data of changes[kind] ?? []) {
        const record = this._edits.applyWrite(kind, data as StoreRecords[typeof kind], shown.get(data.id));
        if (!record) {
          if (!this._store[kind].has(data.id)) removedIds[kind].add(data.id);
          continue;
        }
        this._store.set(kind, record as StoreRecords[typeof kind]);
        changedIds[kind].add(record.id);
      }
    }
    if (TYPES.some((kind) => removedIds[kind].size > 0)) this._announceRemoved(removedIds);
    this._saveAndSend(changedIds);
  }

  sync({ allowEmpty = false, withoutActivate = false } = {}): void {
    if (!withoutActivate) {
      this._http.setApplicationIsActiveted();
      this._webSocket.setApplicationIsActiveted();
    }
    this._scheduler.request({ allowEmpty });
  }

  syncWithoutActivate(): void {
    this.sync({ allowEmpty: true, withoutActivate: true });
  }

  /**
   * Syncs over new connections. Call this when the network has come back or the computer has slept, because
   * requests from before would wait for their timeout.
   */
  reconnect(): void {
    this._probe.stop();
    this._webSocket.reconnect();
    if (!this._scheduler.restart()) this.syncWithoutActivate();
  }

  /**
   * Sends the unsynced changes before a user-initiated sign-out, while the token is still valid. Gives up
   * after the first failure or after `timings.signOut`.
   */
  async flushBeforeSignOut(): Promise<void> {
    // The engine itself started this sign-out because the service rejected the token, so nothing can be sent.
    if (this._isSigningOut) return;
    this._isSigningOut = true;
    const timeout = setTimeout(() => this._outcomes.emit(false), this._timings.signOut);
    let hasResponse = true;
    while (hasResponse && this._store.isDirty()) {
      const outcome = new Promise<boolean>((resolve) => this._outcomes.once(resolve));
      this._scheduler.request({ allowEmpty: true });
      hasResponse = await outcome;
    }
    clearTimeout(timeout);
  }

  /** Empties the store and fetches all records again. Unsynced edits are restored afterwards. */
  forceReset(): void {
    this._emptyStore();
    this._updateAdaptersAuthToken();
    this._startFirstSync();
  }

  setApplicationIsActiveted(): void {
    this._http.setApplicationIsActiveted();
    this._webSocket.setApplicationIsActiveted();
    if (!this._store.isSyncing) this.sync({ allowEmpty: true });
  }

  setApplicationIsDeactivated(): void {
    this._scheduler.cancelRetry();
    this._http.setApplicationIsDeactivated();
    this._webSocket.setApplicationIsDeactivated();
  }

  on<Name extends keyof SyncStoreEvents>(
    name: Name,
    listener: (event: SyncStoreEvents[Name]) => void,
  ): () => void {
    // A listener that throws must not keep a change from the disk or from the other listeners.
    const guarded = (event: SyncStoreEvents[Name]) => {
      try {
        listener(event);
      } catch (error) {
        logError(error, `SyncBase#on('${name}')`);
        VelmoErrorReporter.captureException(error);
      }
    };
    this._events.on(name, guarded);
    return () => this._events.off(name, guarded);
  }

  isSyncing(): boolean {
    return this._store.isSyncing;
  }

  /** Returns false from the first failed request or ping until the service responds again. */
  isOnline(): boolean {
    return !this._probe.isOutage;
  }

  isDirty(): boolean {
    return this._store.isDirty();
  }

  isAfterFirstSync(): boolean {
    return !this._store.isFirstSync;
  }

  /** Whether "ready" has been emitted since the user signed in. */
  isReady(): boolean {
    return this._readyEventSent;
  }

  /** Call this if the user has cancelled the sign-out after `flushBeforeSignOut`. */
  cancelSignOut(): void {
    this._isSigningOut = false;
  }

  /** Tries to save all changes at once, even after a failure. */
  saveNow(): void {
    this._database.saveNow();
  }

  /** Deletes the unsynced records of the user who was signed out last, and returns that user's ID. */
  deleteLastUser(): string | undefined {
    return this._database.deleteLastStash();
  }

  disablePersistenceUntilReload(): void {
    this._database.disablePersistenceUntilReload();
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _listen(): void {
    const { _cleanup: cleanup, _auth: auth } = this;
    cleanup.add(() => this._store.reset());
    cleanup.add(() => this._database.close());
    cleanup.add(() => this._events.off());
    cleanup.add(() => this._scheduler.cancel());
    cleanup.add(() => this._probe.stop());
    cleanup.add(auth.subscribe('loggedIn', () => this._handleSignedIn()));
    cleanup.add(auth.subscribe('loggedOut', () => this._handleSignedOut()));
    for (const adapter of [this._http, this._webSocket]) {
      cleanup.add(() => adapter.destroy());
      cleanup.add(adapter.onFetch((event) => this._handleFetch(event)));
      cleanup.add(adapter.onError((event) => this._handleError(event)));
    }
    this._events.on('first-sync', () => {
      this._sendReady();
      this._webSocket.setApplicationIsActiveted();
    });
  }

  private _handleFetch(event: SyncFetchEvent): void {
    this._track.trackResponse(this._store.clientSyncCounter, event);
    const wasFirst = this._store.isFirstSync;
    this._hasLastRunFailed = false;
    this._handleServiceReached(event);
    this._scheduler.finish();
    this._emitConnectivity();
    if (!event.isRecoverySync) this._badResponseCount = 0;
    try {
      this._applyResponse(event, wasFirst);
      this._outcomes.emit(true);
    } catch (error) {
      // A response that cannot be applied must not crash the application. The next sync may succeed.
      logError(error, 'SyncBase#_handleFetch()');
      VelmoErrorReporter.captureException(error);
      this._outcomes.emit(false);
    }
  }

  /** A response has ended the outage before a ping could, so the probe won't reopen the socket. */
  private _handleServiceReached({ adapterType }: SyncFetchEvent): void {
    if (this._probe.isRunning && adapterType === 'HTTP') {
      if (this._probe.isOutage) this._webSocket.reconnect();
      else this._webSocket.reopen();
    }
    this._probe.stop();
  }

  private _applyResponse(event: SyncFetchEvent, wasFirst: boolean): void {
    const { response, isRecoverySync } = event;
    const { syncId } = response;
    const isOutOfOrder = response.lastUpdateDate < this._store.lastUpdateDate;
    const isNewer = syncId == null || syncId > this._store.lastServerSyncId;
    const isAccepted = isRecoverySync || (isNewer && !this._isOvertaken(event));
    const isReplacing = isRecoverySync || wasFirst;
    const unsynced = isReplacing ? this._edits.getUnsyncedRecords(this._rejectedSyncId) : [];
    const changes = isAccepted
      ? applySyncResponse({ store: this._store, edits: this._edits, response, isRecoverySync })
      : undefined;

    this._pushRemainingChanges();
    if (wasFirst) this._emitFirstSync('first-sync');
    if (!changes) return;
    this._rejectedSyncId = 0;
    // A listener may cause a save, which must not store the response's date without its records.
    this._database.add(mapKinds((kind) => [...changes.deletions[kind], ...changes.updates[kind]]));
    this._events.emit('sync', {
      type: 'sync',
      updateVersion: ++this._updateVersion,
      config: { shouldReset: isReplacing },
      ...changes,
    });
    if (wasFirst) this._emitFirstSync('first-sync-before-indexeddb');
    // Reapply the edits after the "sync" event, which empties the mirrors, but before saving, so that the
    // edits and the response are written in one transaction.
    if (isReplacing) this._reapply(unsynced);
    this._database.save();
    if (wasFirst) {
      this._emitFirstSync('first-sync-after-indexeddb');
      this._reapplyStashedRecords();
    }
    // A full response may have been built before changes that have already arrived over the WebSocket.
    if (isOutOfOrder) this.syncWithoutActivate();
  }

  /**
   * Whether the store already has everything up to the response's date, because a newer response over the other
   * transport has overtaken it. Its records may since have been restored or removed, and their own dates don't
   * tell: archiving a board doesn't change the dates of its cards. Edits that the response would have acknowledged
   * are pushed again. If the date is earlier than the request's, the service's clock has been set back.
   */
  private _isOvertaken({ response: { lastUpdateDate }, since }: SyncFetchEvent): boolean {
    return lastUpdateDate < this._store.lastUpdateDate && lastUpdateDate >= since;
  }

  /** Schedules another push if records are still dirty, for example after edits made during the request. */
  private _pushRemainingChanges(): void {
    if (!this._store.isDirty()) {
      this._dirtyResponseCount = 0;
      return;
    }
    if (++this._dirtyResponseCount === MAX_DIRTY_RESPONSES) {
      logError('Infinity sync seems to be happend', 'SyncBase#_handleFetch');
    }
    this.sync();
  }

  private _handleError(event: SyncErrorEvent): void {
    const { status, syncOptions = {} } = event;
    const isFallback = status === SyncAdapterError.NEEDS_HTTP_FALLBACK;
    this._dirtyResponseCount = 0;
    this._hasLastRunFailed = !isFallback;
    if (isFallback) this._track.trackFallback(this._store.clientSyncCounter);
    else this._track.trackResponseError(this._store.clientSyncCounter, event);
    this._scheduler.finish();
    if (status === SyncAdapterError.NETWORK_UNAVAILABLE) this._probe.start({ isOutage: true });
    // The service has responded. A successful ping would only repeat the request before the retry delay is over.
    else if (!ERRORS_WITHOUT_RESPONSE.has(status)) this._probe.stop();
    this._emitConnectivity();
    switch (status) {
      case SyncAdapterError.NEEDS_HTTP_FALLBACK:
        this._scheduler.request(syncOptions);
        break;
      case SyncAdapterError.TIMEOUT:
        this._scheduler.retryLater(syncOptions);
        break;
      case SyncAdapterError.BAD_REQUEST:
      case SyncAdapterError.UNKNOWN_ERROR:
        // For example, the sign-in page of a public network. Nothing else would end the wait for the first sync.
        if (this._store.isFirstSync) this._scheduler.retryLater({ allowEmpty: true });
        break;
      case SyncAdapterError.INTERNAL_SERVER_ERROR:
        // A retry without changes is normally skipped, but the user is waiting for the first sync.
        this._scheduler.retryLater({ allowEmpty: this._store.isFirstSync });
        break;
      case SyncAdapterError.RESPONSE_ERROR:
        this._recover(event.rejectedSyncId);
        break;
      case SyncAdapterError.UNAUTHORIZED:
        this._signOut();
        break;
    }
    if (!isFallback) this._outcomes.emit(false);
  }

  private _recover(rejectedSyncId = 0): void {
    this._rejectedSyncId = Math.max(this._rejectedSyncId, rejectedSyncId);
    const recovery = { isRecoverySync: true };
    if (++this._badResponseCount === 1) this._scheduler.request(recovery);
    else this._scheduler.retryLater(recovery);
  }

  private _signOut(): void {
    if (this._isSigningOut) return;
    this._isSigningOut = true;
    console.log('The service has ended this sign-in, as it does after a new password. Please sign in again.');
    this._auth.logout().catch(logErrorBound('SyncBase#_signOut()', 'debug'));
  }

  private _handleSignedIn(): void {
    this._isSigningOut = false;
    this._emptyStore();
    this._updateAdaptersAuthToken();
    this._startFirstSync();
  }

  private _handleSignedOut(): void {
    this._isSigningOut = false;
    this._readyEventSent = false;
    this._emptyStore();
    this._updateAdaptersAuthToken();
  }

  private _emptyStore(): void {
    this._database.stashUnsynced();
    this._edits.clear();
    this._store.reset();
    this._scheduler.cancel();
    this._probe.stop();
    this._webSocket.close();
    this._webSocket.setApplicationIsDeactivated();
  }

  private _startFirstSync(): void {
    this._firstSyncStart = performance.now();
    this._scheduler.request({ allowEmpty: true });
  }

  private _updateAdaptersAuthToken(): void {
    const token = this._auth.getAuthToken();
    this._http.setAuthToken(token);
    this._webSocket.setAuthToken(token);
  }

  private _getUserId(): string | undefined {
    const [user] = this._store.user.values();
    return user?.id;
  }

  /** Restores the edits that were still unsynced when this user last signed out, or quit before a full disk. */
  private _reapplyStashedRecords(): void {
    const userId = this._getUserId();
    if (userId === undefined) return;
    this._reapply(this._database.takeStashed(userId));
    this._database.save();
  }

  private _reapply(unsynced: readonly UnsyncedRecord[]): void {
    if (unsynced.length === 0) return;
    const changedIds = mapKinds(() => new Set<string>());
    for (const entry of unsynced) {
      const record = this._edits.reapplyAfterReset(entry);
      if (!record) continue;
      this._store.set(entry.kind, record as StoreRecords[typeof entry.kind]);
      changedIds[entry.kind].add(record.id);
    }
    this._saveAndSend(changedIds);
  }

  /** Saves local changes, shows them in all windows and schedules a push. */
  private _saveAndSend(changedIds: PerKind<Set<string>>): void {
    this._database.add(changedIds);
    this._database.save();
    if (!this._store.isDirty()) return;
    if (this._events.countListeners('will-update') > 0) {
      const updateVersion = ++this._updateVersion;
      this._events.emit('will-update', {
        type: 'will-update',
        updateVersion,
        ...this._pickDirty(changedIds),
      });
    }
    this.sync();
  }

  /** A window has added records that sync had already removed, so no response will mention them again. */
  private _announceRemoved(deletions: PerKind<Set<string>>): void {
    this._events.emit('sync', {
      type: 'sync',
      updateVersion: ++this._updateVersion,
      config: { shouldReset: false },
      deletions,
      updates: mapKinds(() => new Set<string>()),
    });
  }

  private _pickDirty(ids: PerKind<ReadonlySet<string>>): RecordsByKind {
    return mapKinds<RecordsByKind>((kind) => {
      const records: ReadonlyMap<string, StoreRecord> = this._store[kind];
      const changed = [...ids[kind]].map((id) => [id, records.get(id)] as const);
      return new Map(changed.filter(([, record]) => record?.dirty === 1));
    });
  }

  private _sendReady(): void {
    if (this._readyEventSent) return;
    this._readyEventSent = true;
    this._events.emitAsap('ready', { type: 'ready' });
  }

  private _emitFirstSync(
    type: 'first-sync' | 'first-sync-before-indexeddb' | 'first-sync-after-indexeddb',
  ): void {
    const duration = performance.now() - this._firstSyncStart;
    this._events.emitAsap(type, { type, duration } as never);
  }

  private _emitConnectivity(): void {
    const { isSyncing, lastUpdateDate } = this._store;
    this._events.emit('connectivity-change', {
      type: 'connectivity-change',
      isSyncing,
      isOnline: this.isOnline(),
      lastUpdate: lastUpdateDate,
    });
  }
}
