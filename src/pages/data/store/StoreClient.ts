import { Cleanup } from '../../../base/Cleanup';
import { createSingleEventEmitter } from '../../../base/createSingleEventEmitter';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';
import { SYNC_LOGICS_BY_KIND } from '../../../model/store/logics/SYNC_LOGICS';
import type { SyncLogic } from '../../../model/store/logics/SyncLogic';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind, StoreRecord, StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordsByKind, SyncEvent, WillUpdateEvent } from '../../../model/store/SyncStoreEvents';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { type RecordChanges, SharedRecords } from './SharedRecords';
import type { AnyUpdateEvent, SyncChanges } from './SyncChanges';

/** What the page's mirror of the records offers. */
export type PageSync = Pick<
  DesktopSyncPrerender,
  'disablePersistenceUntilReload' | 'forceReset' | 'isSyncing' | 'on' | 'read' | 'sync' | 'update'
>;

type SharedKinds = Map<StoreKind, SharedRecords<StoreRecord>>;

/** What screens read and change the records through. Its functions need no object before them. */
export class StoreClient {
  private readonly _emitter = createSingleEventEmitter<AnyUpdateEvent>();
  /** Only the kinds that somebody has asked for. */
  private readonly _all: SharedKinds = new Map();
  private readonly _visible: SharedKinds = new Map();

  /** What the last event of a write held, and the write that is under way. */
  private _announced: RecordsByKind | null = null;
  private _writing: SyncUpdates | null = null;

  constructor(private readonly _sync: PageSync) {}

  /** The live records of this moment: never change them, and never keep them. */
  readonly read = (): SyncStoreSnapshot => this._sync.read();

  /** Takes over new and changed records. They show at once and then go to the service. */
  readonly update = (updates: SyncUpdates): void => {
    this._writing = updates;
    try {
      this._sync.update(updates);
    } finally {
      this._writing = null;
    }
  };

  /** Returns what ends the subscription. */
  readonly onAnyUpdate = (listener: (event: AnyUpdateEvent) => void): (() => void) =>
    this._emitter.on(listener);

  readonly forceReset = (): void => this._sync.forceReset();

  readonly disablePersistenceUntilReload = (): void => this._sync.disablePersistenceUntilReload();

  /** All records of a kind, to keep: the same object until one of them changes. */
  readonly getRecords = <K extends StoreKind>(kind: K): SharedRecords<StoreRecords[K]> =>
    this._share(this._all, kind, () => true);

  /** The same without those that are archived or deleted and only wait to be sent. */
  readonly getVisibleRecords = <K extends StoreKind>(kind: K): SharedRecords<StoreRecords[K]> =>
    this._share(this._visible, kind, (record) => isVisible(kind, record));

  /** Hears the changes of the page's mirror until the returned function is called. */
  start(): () => void {
    const cleanup = new Cleanup();
    cleanup.add(this._sync.on('will-update', (event) => this._handleWillUpdate(event)));
    cleanup.add(this._sync.on('sync', (event) => this._handleSync(event)));
    cleanup.add(() => {
      this._emitter.off();
      this._forgetShared();
    });
    return () => cleanup.run();
  }

  private _share<K extends StoreKind>(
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

  private _forgetShared(): void {
    this._all.clear();
    this._visible.clear();
  }

  /**
   * The event names all that isn't sent yet, which offline may be thousands, but nothing that came from the service.
   * Screens hear of what is new to them.
   */
  private _handleWillUpdate(event: WillUpdateEvent): void {
    const store = this.read();
    const changes = mapKinds((kind) => {
      const known = this._announced?.[kind];
      const changed = new Map<string, StoreRecord | null>();
      for (const record of event[kind].values()) {
        if (known?.get(record.id) !== record) changed.set(record.id, record);
      }
      for (const { id, dirty } of this._writing?.[kind] ?? []) {
        if (dirty !== 1) changed.set(id, store[kind].get(id) ?? null);
      }
      return changed;
    }) as unknown as SyncChanges;
    this._announced = event;
    const { updateVersion } = event;
    this._emit({ updateVersion, changes, config: { shouldReset: false } });
  }

  private _handleSync({ updateVersion, config, updates, deletions }: SyncEvent): void {
    this._announced = null;
    const store = this.read();
    const changes = mapKinds((kind) => {
      const stored: ReadonlyMap<string, StoreRecord> = store[kind];
      const changed = new Map<string, StoreRecord | null>();
      for (const id of updates[kind]) changed.set(id, stored.get(id) ?? null);
      for (const id of deletions[kind]) changed.set(id, null);
      return changed;
    }) as unknown as SyncChanges;
    this._emit({ updateVersion, changes, config });
  }

  private _emit(event: Omit<AnyUpdateEvent, 'type'>): void {
    if (event.config.shouldReset) this._forgetShared();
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
