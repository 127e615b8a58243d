import { Cleanup } from '../../../base/Cleanup';
import { createSingleEventEmitter } from '../../../base/createSingleEventEmitter';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { SYNC_LOGICS_BY_KIND } from '../../../model/store/logics/SYNC_LOGICS';
import type { SyncLogic } from '../../../model/store/logics/SyncLogic';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind, StoreRecord, StoreRecords } from '../../../model/store/StoreRecords';
import type { SyncEvent, WillUpdateEvent } from '../../../model/store/SyncStoreEvents';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { type RecordChanges, SharedRecords } from './SharedRecords';
import type { AnyUpdateEvent, SyncChanges } from './SyncChanges';

/** The methods of the page's mirror of the records that the data layer uses. */
export type PageSync = Pick<
  DesktopSyncPrerender,
  | 'disablePersistenceUntilReload'
  | 'forceReset'
  | 'isDirty'
  | 'isOnline'
  | 'isSyncing'
  | 'on'
  | 'read'
  | 'sync'
  | 'update'
>;

/**
 * How long `pushEdits` waits for the service, in milliseconds. The sync engine repeats a failed push after 5 s,
 * and needs up to 8 s to notice an outage.
 */
const PUSH_TIMEOUT = 10_000;

type SharedKinds = Map<StoreKind, SharedRecords<StoreRecord>>;

/**
 * The interface through which the UI reads and writes records. Its function properties are bound, so they can
 * be destructured.
 */
export class StoreClient {
  private readonly _emitter = createSingleEventEmitter<AnyUpdateEvent>();
  /** Snapshots by kind, created on first request. */
  private readonly _all: SharedKinds = new Map();
  private readonly _visible: SharedKinds = new Map();

  /** The updates that `update` is writing right now. */
  private _currentWrite: SyncUpdates | null = null;

  constructor(private readonly _sync: PageSync) {}

  /** Returns the live store. Never mutate it, and don't keep it: it changes in place. */
  readonly read = (): SyncStoreSnapshot => this._sync.read();

  /** Writes new and changed records. They show immediately and are then synced to the service. */
  readonly update = (updates: SyncUpdates): void => {
    this._currentWrite = updates;
    try {
      this._sync.update(updates);
    } finally {
      this._currentWrite = null;
    }
  };

  /**
   * Sends the unsynced edits at once and waits until the service has them. Await this before a request that
   * makes the service copy, move or convert records, because it would otherwise miss the latest edits. Rejects if
   * the service doesn't accept them in time, with a `NetworkOfflineError` if it is unreachable.
   */
  readonly pushEdits = async (): Promise<void> => {
    if (!this._sync.isDirty()) return;
    const cleanup = new Cleanup();
    const pushed = new Promise<void>((resolve, reject) => {
      const timeout = setTimeout(() => {
        const message = 'StoreClient#pushEdits(): the service has not received the latest edits';
        reject(this._sync.isOnline() ? new Error(message) : new NetworkOfflineError());
      }, PUSH_TIMEOUT);
      cleanup.add(() => clearTimeout(timeout));
      const push = () => this._sync.sync({ allowEmpty: true });
      cleanup.add(
        this._sync.on('sync', () => {
          // The response may belong to a request that was already in flight and lacked the latest edits.
          if (this._sync.isDirty()) push();
          else resolve();
        }),
      );
      cleanup.add(
        this._sync.on('connectivity-change', ({ isOnline, isSyncing }) => {
          // The push may be the first request to succeed after an outage, so only its own failure counts.
          if (!isOnline && !isSyncing) reject(new NetworkOfflineError());
        }),
      );
      push();
    });
    try {
      await pushed;
    } finally {
      cleanup.run();
    }
  };

  readonly onAnyUpdate = (listener: (event: AnyUpdateEvent) => void): (() => void) =>
    this._emitter.on(listener);

  readonly forceReset = (): void => this._sync.forceReset();

  readonly disablePersistenceUntilReload = (): void => this._sync.disablePersistenceUntilReload();

  /**
   * Returns an immutable snapshot of all records of a kind. It keeps its identity until one of them changes.
   */
  readonly getRecords = <K extends StoreKind>(kind: K): SharedRecords<StoreRecords[K]> =>
    this._getSnapshot(this._all, kind, () => true);

  /** Like `getRecords`, but omits archived and deleted records that are only waiting to be synced. */
  readonly getVisibleRecords = <K extends StoreKind>(kind: K): SharedRecords<StoreRecords[K]> =>
    this._getSnapshot(this._visible, kind, (record) => isVisible(kind, record));

  /** Starts listening to the page's mirror. Returns a function that stops listening. */
  start(): () => void {
    const cleanup = new Cleanup();
    cleanup.add(this._sync.on('will-update', (event) => this._handleWillUpdate(event)));
    cleanup.add(this._sync.on('sync', (event) => this._handleSync(event)));
    cleanup.add(() => {
      this._emitter.off();
      this._clearSnapshots();
    });
    return () => cleanup.run();
  }

  private _getSnapshot<K extends StoreKind>(
    shared: SharedKinds,
    kind: K,
    isIncluded: (record: StoreRecord) => boolean,
  ): SharedRecords<StoreRecords[K]> {
    let records = shared.get(kind);
    if (!records) {
      const stored: ReadonlyMap<string, StoreRecord> = this.read()[kind];
      records = SharedRecords.from([...stored.values()].filter(isIncluded));
      shared.set(kind, records);
    }
    return records as SharedRecords<StoreRecords[K]>;
  }

  private _clearSnapshots(): void {
    this._all.clear();
    this._visible.clear();
  }

  /** Adds the written records that the event omits, because they came from the service and are not dirty. */
  private _handleWillUpdate(event: WillUpdateEvent): void {
    const store = this.read();
    const changes = mapKinds<SyncChanges>((kind) => {
      const changed = new Map<string, StoreRecord | null>(event[kind]);
      for (const { id, dirty } of this._currentWrite?.[kind] ?? []) {
        if (dirty !== 1) changed.set(id, store[kind].get(id) ?? null);
      }
      return changed;
    });
    const { updateVersion } = event;
    this._emit({ updateVersion, changes, config: { shouldReset: false } });
  }

  private _handleSync({ updateVersion, config, updates, deletions }: SyncEvent): void {
    const store = this.read();
    const changes = mapKinds<SyncChanges>((kind) => {
      const stored: ReadonlyMap<string, StoreRecord> = store[kind];
      const changed = new Map<string, StoreRecord | null>();
      for (const id of updates[kind]) changed.set(id, stored.get(id) ?? null);
      for (const id of deletions[kind]) changed.set(id, null);
      return changed;
    });
    this._emit({ updateVersion, changes, config });
  }

  private _emit(event: Omit<AnyUpdateEvent, 'type'>): void {
    if (event.config.shouldReset) this._clearSnapshots();
    for (const [kind, records] of this._all) {
      this._all.set(kind, records.with(event.changes[kind] as RecordChanges<StoreRecord>));
    }
    for (const [kind, records] of this._visible) {
      this._visible.set(kind, records.with(hideRemoved(kind, event.changes[kind])));
    }
    this._emitter.emit({ type: 'any-update', ...event });
  }
}

function isVisible(kind: StoreKind, record: StoreRecord): boolean {
  return !(SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic).shouldRemoveModelFromStore(record);
}

function hideRemoved(kind: StoreKind, changes: RecordChanges<StoreRecord>): RecordChanges<StoreRecord> {
  if (changes.size === 0) return changes;
  return new Map(
    Array.from(changes, ([id, record]) => [id, record && isVisible(kind, record) ? record : null]),
  );
}
