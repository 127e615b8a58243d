import { Cleanup } from '../../base/Cleanup';
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { logError, logErrorBound } from '../../base/logError';
import { readSyncStore } from '../../bridge/readSyncStore';
import { mapKinds } from '../../model/store/mapKinds';
import type { StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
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
import {
  type SyncAdapter,
  SyncAdapterError,
  type SyncAdapterOptions,
  type SyncErrorEvent,
  type SyncFetchEvent,
} from './transport/SyncAdapter';
import type { WebSocketAdapterOptions } from './transport/WebSocketSyncAdapter';

/** Answers in a row that leave something to send: then two sides disagree for good. */
const MAX_DIRTY_RESPONSES = 20;

export interface SyncDependencies {
  auth: SyncSession;
  track: SyncTrack;
  timings: SyncTimings;
  createHttpAdapter(options: SyncAdapterOptions): SyncAdapter;
  createWebSocketAdapter(options: WebSocketAdapterOptions): SyncAdapter;
  createLocalDatabase(store: SyncStore, edits: LocalEdits): LocalDatabaseAdapter;
}

/** Keeps the store in step with the service: takes changes, sends them, and merges what comes back. */
export class SyncBase {
  private readonly _cleanup = new Cleanup();
  private readonly _store = new SyncStore();
  private readonly _edits = new LocalEdits(this._store);
  private readonly _events = new SyncEventEmitter<SyncStoreEvents>();
  /** How runs end; true: with an answer. */
  private readonly _outcomes = createSingleEventEmitter<boolean>();
  private readonly _auth: SyncSession;
  private readonly _track: SyncTrack;
  private readonly _timings: SyncTimings;
  private readonly _database: LocalDatabaseAdapter;
  private readonly _http: SyncAdapter;
  private readonly _webSocket: SyncAdapter;
  private readonly _scheduler: SyncScheduler;

  private _updateVersion = 0;
  private _firstSyncStart = performance.now();
  private _readyEventSent = false;
  private _dirtyResponseCount = 0;
  /** In a row, from a service in trouble; that it answers the recoveries between them ends no row. */
  private _badResponseCount = 0;
  /** The request whose records the service could not answer: a recovery drops them. */
  private _refusedSyncId = 0;
  private _isSigningOut = false;

  constructor(dependencies: SyncDependencies) {
    const store = this._store;
    this._auth = dependencies.auth;
    this._track = dependencies.track;
    this._timings = dependencies.timings;
    this._database = dependencies.createLocalDatabase(store, this._edits);
    const updateAndGetNextClientSyncCounter = () => ++store.clientSyncCounter;
    this._http = dependencies.createHttpAdapter({ store, updateAndGetNextClientSyncCounter });
    this._webSocket = dependencies.createWebSocketAdapter({
      store,
      updateAndGetNextClientSyncCounter,
      events: this._events,
      // An earlier push that reached the service behind this one would bring its old values back.
      onRequest: () => this._http.close(),
    });
    this._scheduler = new SyncScheduler({
      auth: dependencies.auth,
      store,
      track: dependencies.track,
      timings: dependencies.timings,
      chooseAdapter: () => (this._webSocket.canTryToConnect() ? this._webSocket : this._http),
      onChange: () => this._emitConnectivity(),
    });
  }

  /** Fills the store from disk before it returns: a page that reads it earlier would wait on its loader for good. */
  start(): void {
    this._database.load();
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

  /** Copies nothing: the maps are the store's own. */
  read(): SyncStoreSnapshot {
    return readSyncStore(this._store, this._updateVersion);
  }

  /** Takes changed records; whoever changed them has marked them as dirty. */
  update(changes: StoreUpdates): void {
    const changedIds = mapKinds(() => new Set<string>());
    for (const kind of TYPES) {
      for (const data of changes[kind] ?? []) {
        const record: StoreRecord = this._edits.applyWrite(kind, data as StoreRecords[typeof kind]);
        this._store.set(kind, record as StoreRecords[typeof kind]);
        changedIds[kind].add(record.id);
      }
    }
    this._database.add(changedIds);
    this._database.save();
    if (!this._store.isDirty()) return;
    if (this._events.countListeners('will-update') > 0) {
      const updateVersion = ++this._updateVersion;
      this._events.emit('will-update', { type: 'will-update', updateVersion, ...this._getDirtyRecords() });
    }
    this.sync();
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

  /** For a sign-out that the user asked for: sends what is unsent while the token is there, or gives up soon. */
  async flushBeforeSignOut(): Promise<void> {
    // The service has refused the token.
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

  /** Fetches everything anew. */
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
    this._events.on(name, listener);
    return () => this._events.off(name, listener);
  }

  isSyncing(): boolean {
    return this._store.isSyncing;
  }

  isDirty(): boolean {
    return this._store.isDirty();
  }

  isAfterFirstSync(): boolean {
    return !this._store.isFirstSync;
  }

  /** "ready" has been sent since the user signed in. */
  isReady(): boolean {
    return this._readyEventSent;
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
    this._scheduler.finish();
    this._emitConnectivity();
    if (!event.isRecoverySync) this._badResponseCount = 0;
    try {
      this._applyResponse(event, wasFirst);
      this._outcomes.emit(true);
    } catch (error) {
      // One bad answer must not end the application, and the next one may be better.
      logError(error, 'SyncBase#_handleFetch()');
      VelmoErrorReporter.captureException(error);
      this._outcomes.emit(false);
    }
  }

  private _applyResponse({ response, isRecoverySync }: SyncFetchEvent, wasFirst: boolean): void {
    const { syncId } = response;
    const isOutOfOrder = response.lastUpdateDate < this._store.lastUpdateDate;
    const isAccepted = isRecoverySync || syncId == null || syncId > this._store.lastServerSyncId;
    const isReplacing = isRecoverySync || wasFirst;
    const unsynced = isReplacing ? this._edits.getUnsyncedRecords(this._refusedSyncId) : [];
    const changes = isAccepted
      ? applySyncResponse({ store: this._store, edits: this._edits, response, isRecoverySync })
      : undefined;

    this._pushRemainingChanges();
    if (wasFirst) this._emitFirstSync('first-sync');
    if (!changes) return;
    this._refusedSyncId = 0;
    this._events.emit('sync', {
      type: 'sync',
      updateVersion: ++this._updateVersion,
      config: { shouldReset: isReplacing },
      ...changes,
    });
    if (wasFirst) this._emitFirstSync('first-sync-before-indexeddb');
    this._database.add(mapKinds((kind) => [...changes.deletions[kind], ...changes.updates[kind]]));
    // Behind the event, at which mirrors empty themselves, and into the same transaction as the answer.
    if (isReplacing) this._reapply(unsynced);
    this._database.save();
    if (wasFirst) {
      this._emitFirstSync('first-sync-after-indexeddb');
      this._reapplyStashedRecords();
    }
    // It may have brought back what a newer one on the socket had taken away.
    if (isOutOfOrder) this.syncWithoutActivate();
  }

  /** The records that changed while the answer was on its way go with the next push. */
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
    if (isFallback) this._track.trackFallback(this._store.clientSyncCounter);
    else this._track.trackResponseError(this._store.clientSyncCounter, event);
    this._scheduler.finish();
    this._emitConnectivity(status !== SyncAdapterError.NETWORK_UNAVAILABLE);
    switch (status) {
      case SyncAdapterError.NEEDS_HTTP_FALLBACK:
        this._scheduler.request(syncOptions);
        break;
      case SyncAdapterError.TIMEOUT:
        this._scheduler.retryLater(syncOptions);
        break;
      case SyncAdapterError.INTERNAL_SERVER_ERROR:
        // The user waits for the first sync, and an empty push would send nothing.
        this._scheduler.retryLater({ allowEmpty: this._store.isFirstSync });
        break;
      case SyncAdapterError.RESPONSE_ERROR:
        this._recover(event.refusedSyncId);
        break;
      case SyncAdapterError.UNAUTHORIZED:
        this._signOut();
        break;
    }
    if (!isFallback) this._outcomes.emit(false);
  }

  private _recover(refusedSyncId = 0): void {
    this._refusedSyncId = Math.max(this._refusedSyncId, refusedSyncId);
    const recovery = { isRecoverySync: true };
    if (++this._badResponseCount === 1) this._scheduler.request(recovery);
    else this._scheduler.retryLater(recovery);
  }

  private _signOut(): void {
    if (this._isSigningOut) return;
    this._isSigningOut = true;
    this._auth.logout().catch(logErrorBound('SyncBase#_signOut()'));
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

  /** What this user left unsent at the last sign-out. */
  private _reapplyStashedRecords(): void {
    const userId = this._getUserId();
    if (userId === undefined) return;
    this._reapply(this._database.takeStashed(userId));
    this._database.save();
  }

  private _reapply(unsynced: readonly UnsyncedRecord[]): void {
    if (unsynced.length === 0) return;
    const changes = mapKinds((): StoreRecord[] => []);
    for (const entry of unsynced) {
      const record = this._edits.reapplyAfterReset(entry);
      if (record) changes[entry.kind].push(record);
    }
    this.update(changes as StoreUpdates);
  }

  private _getDirtyRecords(): RecordsByKind {
    return mapKinds((kind) => {
      const records: ReadonlyMap<string, StoreRecord> = this._store[kind];
      return new Map([...this._store.getAllDirtyIdsOf(kind)].map((id) => [id, records.get(id)]));
    }) as unknown as RecordsByKind;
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

  private _emitConnectivity(isOnline = true): void {
    const { isSyncing, lastUpdateDate } = this._store;
    this._events.emit('connectivity-change', {
      type: 'connectivity-change',
      isSyncing,
      isOnline,
      lastUpdate: lastUpdateDate,
    });
  }
}
