import { isEqual } from 'es-toolkit';
import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import { mapKinds } from '../model/store/mapKinds';
import { isSuperseded } from '../model/store/recordVersions';
import {
  STORE_RECORD_CLASSES,
  type StoreKind,
  type StoreRecord,
  type StoreRecords,
} from '../model/store/StoreRecords';
import { SyncEventEmitter } from '../model/store/SyncEventEmitter';
import type { SyncIpcEvent, SyncIpcStoreConfig } from '../model/store/SyncIpcEvent';
import type { StoreUpdates } from '../model/store/SyncIpcUpdate';
import { SyncStore } from '../model/store/SyncStore';
import type {
  RecordsByKind,
  SyncEvent,
  SyncStoreEvents,
  WillUpdateEvent,
} from '../model/store/SyncStoreEvents';
import type { SyncIpcSnapshot, SyncStoreSnapshot } from '../model/store/SyncStoreSnapshot';
import { TYPES } from '../model/store/TYPES';
import { PendingWrites } from './PendingWrites';
import { readSyncStore } from './readSyncStore';

type PageEvents = Pick<SyncStoreEvents, 'connectivity-change' | 'first-sync' | 'sync' | 'will-update'>;

export interface SyncOptions {
  allowEmpty?: boolean;
  withoutActivate?: boolean;
}

/**
 * Ignores update times: the main process fills them in on new records, and no screen shows them.
 */
function isEqualIgnoringUpdateTimes(record: StoreRecord, stored: StoreRecord | undefined): boolean {
  return (
    stored !== undefined &&
    Object.entries(record).every(
      ([field, value]) =>
        /UpdateTime$|^lastUpdateDate$/.test(field) || isEqual(value, stored[field as keyof StoreRecord]),
    )
  );
}

/** The page's mirror of the store, kept in sync with the main process and the other windows. */
export class DesktopSyncPrerender {
  private readonly _windowId = Math.random().toString(36);
  private readonly _store = new SyncStore();
  private readonly _emitter = new SyncEventEmitter<PageEvents>();
  private readonly _pendingWrites = new PendingWrites();
  private _writeNumber = 0;
  private _updateVersion = 0;
  private _isOnline = true;
  private _snapshot = readSyncStore(this._store, 0);
  /** The events that arrived before the records. */
  private _earlyEvents: SyncIpcEvent[] | undefined = [];

  /** The mirror is empty until `load` is called. */
  constructor(private readonly _channel: PageChannel) {
    _channel.on(DesktopIpcAction.SYNC_EVENT, (event: SyncIpcEvent) => {
      if (this._earlyEvents) this._earlyEvents.push(event);
      else this._handleEvent(event);
    });
  }

  /** Fills the mirror with the main process's response to `READ_SYNC`. */
  load(snapshot: SyncIpcSnapshot): void {
    for (const kind of TYPES) {
      const RecordClass = STORE_RECORD_CLASSES[kind];
      for (const record of snapshot[kind]) this._write(kind, RecordClass.adopt(record));
    }
    this._store.isFirstSync = this._store.category.size === 0;
    this._setCounters(snapshot);
    this._isOnline = snapshot.isOnline;
    const events = this._earlyEvents ?? [];
    this._earlyEvents = undefined;
    for (const event of events) this._handleEvent(event);
  }

  /** Returns the mirror's live maps, uncopied because hooks call this often. Don't mutate them. */
  read(): SyncStoreSnapshot {
    const { clientSyncCounter, lastUpdateDate } = this._store;
    const last = this._snapshot;
    if (
      last.updateVersion !== this._updateVersion ||
      last.clientSyncCounter !== clientSyncCounter ||
      last.lastUpdateDate !== lastUpdateDate
    ) {
      this._snapshot = readSyncStore(this._store, this._updateVersion);
    }
    return this._snapshot;
  }

  /**
   * Applies the write to this mirror immediately, then sends it to the main process for the other windows. The
   * replaced copies go with it, so that the main process applies only the fields that this page changed.
   */
  update(updates: StoreUpdates): void {
    this._writeNumber++;
    const message: Record<string, unknown> = { fromId: `${this._windowId}:${this._writeNumber}` };
    const replaced: Record<string, StoreRecord[]> = {};
    const dirtyIds = mapKinds((): string[] => []);
    for (const kind of TYPES) {
      const records = updates[kind];
      if (!records) continue;
      const list = Array.from<StoreRecord>(records).filter(
        (record) => record.dirty === 1 || !isSuperseded(this._store, kind, record),
      );
      message[kind] = list;
      replaced[kind] = list.flatMap(({ id }): StoreRecord | [] => this._store[kind].get(id) ?? []);
      for (const record of list) {
        this._write(kind, record);
        // The main process broadcasts only dirty records, so a clean one would stay pending forever.
        if (record.dirty !== 1) continue;
        this._pendingWrites.add(this._writeNumber, kind, record.id);
        dirtyIds[kind].push(record.id);
      }
    }
    if (this._store.isDirty() && this._emitter.countListeners('will-update') > 0) {
      this._emitWillUpdate((kind) => dirtyIds[kind]);
    }
    this._channel.send(DesktopIpcAction.UPDATE_SYNC, message, replaced);
  }

  sync(options: SyncOptions = {}): void {
    this._channel.send(DesktopIpcAction.SYNC, options);
  }

  syncWithoutActivate(): void {
    this.sync({ allowEmpty: true, withoutActivate: true });
  }

  on<Name extends keyof PageEvents>(name: Name, listener: (event: PageEvents[Name]) => void): () => void {
    this._emitter.on(name, listener);
    return () => this._emitter.off(name, listener);
  }

  isSyncing(): boolean {
    return this._store.isSyncing;
  }

  isOnline(): boolean {
    return this._isOnline;
  }

  isDirty(): boolean {
    return this._store.isDirty();
  }

  isReady(): boolean {
    return !this._store.isFirstSync;
  }

  isAfterFirstSync(): boolean {
    return this.isReady();
  }

  /**
   * The next four methods are no-ops because they control the sync engine, which runs in the main process.
   */
  disablePersistenceUntilReload(): void {}
  setApplicationIsActiveted(): void {}
  setApplicationIsDeactivated(): void {}
  forceReset(): void {}

  private _write(kind: StoreKind, record: StoreRecord): void {
    this._store.set(kind, record as Partial<StoreRecords[typeof kind]>);
  }

  private _setCounters({ lastUpdateDate, clientSyncCounter }: SyncIpcStoreConfig): void {
    this._store.lastUpdateDate = lastUpdateDate;
    this._store.clientSyncCounter = clientSyncCounter;
  }

  /** Skips records with a pending write from this page, because the page's copy of those is newer. */
  private _writeUnlessPending(kind: StoreKind, records: Iterable<StoreRecord>): void {
    for (const record of records) {
      if (!this._pendingWrites.has(kind, record.id)) this._write(kind, record);
    }
  }

  private _handleEvent({ fromId, type, event, storeConfig }: SyncIpcEvent): void {
    switch (type) {
      case 'connectivity-change':
        this._store.isSyncing = event.isSyncing;
        this._isOnline = event.isOnline;
        this._store.lastUpdateDate = event.lastUpdate;
        this._emitter.emit('connectivity-change', event);
        break;
      case 'first-sync':
        if (!this._store.isFirstSync) break;
        this._store.isFirstSync = false;
        this._emitter.emit('first-sync', event);
        break;
      case 'will-update':
        this._handleWillUpdate(fromId, event, storeConfig);
        break;
      case 'sync':
        this._handleSync(event, storeConfig);
        break;
    }
  }

  private _handleWillUpdate(fromId: string, event: WillUpdateEvent, storeConfig: SyncIpcStoreConfig): void {
    const [windowId, writeNumber] = fromId.split(':');
    const isOwn = windowId === this._windowId;
    if (isOwn) this._pendingWrites.confirm(Number(writeNumber));
    this._setCounters(storeConfig);
    // The page has already emitted an event for its own write. A second event is only needed if the main
    // process returned different records, for example after rebasing the write.
    const hasChanges = !isOwn || TYPES.some((kind) => this._hasChanges(kind, event[kind].values()));
    for (const kind of TYPES) this._writeUnlessPending(kind, event[kind].values());
    if (hasChanges) this._emitWillUpdate((kind) => event[kind].keys());
  }

  private _hasChanges(kind: StoreKind, records: Iterable<StoreRecord>): boolean {
    const stored: ReadonlyMap<string, StoreRecord> = this._store[kind];
    return [...records].some(
      (record) =>
        !this._pendingWrites.has(kind, record.id) &&
        !isEqualIgnoringUpdateTimes(record, stored.get(record.id)),
    );
  }

  private _handleSync(event: SyncEvent, storeConfig: SyncIpcStoreConfig): void {
    const { shouldReset } = event.config;
    if (shouldReset) this._reset();
    this._setCounters(storeConfig);
    for (const kind of TYPES) {
      if (!shouldReset) for (const id of event.deletions[kind]) this._store.delete(kind, id);
      this._writeUnlessPending(kind, storeConfig.storeUpdates?.[kind] ?? []);
    }
    this._store.isSyncing = false;
    this._emitter.emit('sync', {
      type: 'sync',
      updateVersion: ++this._updateVersion,
      config: event.config,
      deletions: mapKinds((kind) => new Set(event.deletions[kind])),
      updates: mapKinds((kind) => new Set(event.updates[kind])),
    });
  }

  /**
   * Empties the mirror but keeps records with pending writes. Otherwise the page's next write would be based
   * on an older copy and undo them.
   */
  private _reset(): void {
    const pending = mapKinds((kind) =>
      [...this._store[kind].values()].filter(({ id }) => this._pendingWrites.has(kind, id)),
    );
    const { isFirstSync } = this._store;
    this._store.reset();
    // A window that is opening would otherwise wait for a first sync after each recovery.
    this._store.isFirstSync = isFirstSync;
    for (const kind of TYPES) for (const record of pending[kind]) this._write(kind, record);
  }

  private _emitWillUpdate(getIds: (kind: StoreKind) => Iterable<string>): void {
    const records = mapKinds<RecordsByKind>((kind) => {
      const stored: ReadonlyMap<string, StoreRecord> = this._store[kind];
      const found = new Map<string, StoreRecord>();
      for (const id of getIds(kind)) {
        const record = stored.get(id);
        if (record) found.set(id, record);
      }
      return found;
    });
    this._emitter.emit('will-update', {
      type: 'will-update',
      updateVersion: ++this._updateVersion,
      ...records,
    });
  }
}
