/*
 * Answers the pages' requests for a snapshot of the sync engine's store, passes their sync
 * requests and writes to the engine, and broadcasts the engine's events back to them. Data from a
 * page is untyped, so it is checked or converted before it reaches the engine. Writes and
 * broadcasts are linked by `_writerId`, which is set only while a page's write is being applied
 * and lets the resulting event carry that page's ID.
 */
import { Cleanup } from '../../base/Cleanup';
import { EncodedData } from '../../base/EncodedData';
import { logError } from '../../base/logError';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import { toModel } from '../../model/store/logics/toModel';
import { mapKinds } from '../../model/store/mapKinds';
import type { StoreKind, StoreRecord } from '../../model/store/StoreRecords';
import type { SyncIpcEvent, SyncIpcEventType, SyncIpcStoreConfig } from '../../model/store/SyncIpcEvent';
import type { StoreUpdates } from '../../model/store/SyncIpcUpdate';
import type { SyncEvent, SyncStoreEvents } from '../../model/store/SyncStoreEvents';
import type { ShellMessages } from '../../platform/DesktopShell';
import { RecordsForPage } from './RecordsForPage';
import type { SyncBase } from './SyncBase';
import type { SyncSession } from './SyncSession';

const FORWARDED_EVENTS: readonly SyncIpcEventType[] = [
  'connectivity-change',
  'sync',
  'first-sync',
  'will-update',
];

/** Connects the pages' mirrors to the sync engine over IPC. */
export class DesktopSyncMain {
  /**
   * Registers the handlers here rather than in the constructor. Each registration goes into the
   * cleanup, so `destroy` undoes them together.
   */
  static create(
    sync: SyncBase,
    auth: SyncSession,
    messages: ShellMessages,
    records = new RecordsForPage(),
  ): DesktopSyncMain {
    const instance = new DesktopSyncMain(sync, auth, messages, records);
    const { _cleanup: cleanup } = instance;
    cleanup.add(messages.onRead(DesktopIpcAction.READ_SYNC, () => instance._read()));
    cleanup.add(messages.onSend(DesktopIpcAction.SYNC, (_window, options) => instance._sync(options)));
    cleanup.add(
      messages.onSend(DesktopIpcAction.UPDATE_SYNC, (_window, write, replaced) =>
        instance._update(write, replaced),
      ),
    );
    for (const type of FORWARDED_EVENTS)
      cleanup.add(sync.on(type, (event) => instance._forward(type, event)));
    return instance;
  }

  private readonly _cleanup = new Cleanup();
  /**
   * Marks events that don't stem from a page's write. It is random, so that it is unlikely to
   * equal an ID that a page uses.
   */
  private readonly _fromId = Math.random().toString(36);
  /** The `fromId` of the page write that is currently being applied. */
  private _writerId: string | undefined;

  constructor(
    private readonly _engine: SyncBase,
    private readonly _auth: SyncSession,
    private readonly _messages: ShellMessages,
    private readonly _records: RecordsForPage,
  ) {}

  /** Whether a user is signed in and has at least one list to add a task to. */
  isUserReady(): boolean {
    // Being logged in isn't enough, because the user's details can still be null at that point.
    const hasUser = this._auth.isLoggedIn() && this._auth.getUserDetails() !== null;
    return hasUser && this._engine.read().category.size > 0;
  }

  destroy(): void {
    this._cleanup.run();
  }

  /** Returns a `SyncIpcSnapshot`. */
  private _read(): EncodedData {
    // Read once, so that the records, the counter and the date are all taken from the same store
    // object.
    const store = this._engine.read();
    const { clientSyncCounter, lastUpdateDate } = store;
    const records = mapKinds((kind) => this._records.take(kind, store));
    const isOnline = this._engine.isOnline();
    return EncodedData.fromObject({ ...records, clientSyncCounter, lastUpdateDate, isOnline });
  }

  /**
   * Only a literal `true` switches an option on: 1 or `"true"` counts as false, and missing
   * options mean that both are false.
   */
  private _sync(options: unknown): void {
    const { allowEmpty, withoutActivate } = (options ?? {}) as Record<string, unknown>;
    this._engine.sync({ allowEmpty: allowEmpty === true, withoutActivate: withoutActivate === true });
  }

  private _update(write: unknown, replaced: unknown): void {
    const message = (write ?? {}) as Record<string, unknown>;
    this._writerId = typeof message.fromId === 'string' ? message.fromId : undefined;
    try {
      // This emits "will-update" synchronously, and `_forward` tags that event with `_writerId`.
      this._engine.update(readUpdates(message), readUpdates(replaced));
    } finally {
      // Runs even if the update throws. Otherwise a later `will-update` with another cause would
      // carry this page's ID.
      this._writerId = undefined;
    }
  }

  private _forward<Type extends SyncIpcEventType>(type: Type, event: SyncStoreEvents[Type]): void {
    const { lastUpdateDate, clientSyncCounter } = this._engine.read();
    const storeConfig: SyncIpcStoreConfig = { lastUpdateDate, clientSyncCounter };
    // A sync event only names the IDs of changed records, so the records themselves are sent
    // along.
    if (event.type === 'sync') storeConfig.storeUpdates = this._getUpdatedRecords(event);
    // If a page writes with the `fromId` `p1`, the `will-update` event carries `p1`. Any other
    // event type carries this instance's ID, even if it is emitted during that write.
    const fromId = (type === 'will-update' && this._writerId) || this._fromId;
    const message = { fromId, type, event, storeConfig } as SyncIpcEvent;
    this._messages.broadcast(DesktopIpcAction.SYNC_EVENT, message);
  }

  private _getUpdatedRecords({ updates }: SyncEvent): NonNullable<SyncIpcStoreConfig['storeUpdates']> {
    const snapshot = this._engine.read();
    return mapKinds<NonNullable<SyncIpcStoreConfig['storeUpdates']>>((kind) => {
      const records: ReadonlyMap<string, StoreRecord> = snapshot[kind];
      // An ID without a record in the snapshot adds nothing to the list: for the IDs `a` and `b`,
      // with only `a` present, the result holds one record.
      return [...updates[kind]].flatMap((id) => records.get(id) ?? []);
    });
  }
}

/**
 * Gives the engine a list for each kind, whatever the page has sent. A null message, a missing
 * kind or a value that isn't an array results in empty lists.
 */
function readUpdates(message: unknown): StoreUpdates {
  const lists = (message ?? {}) as Record<string, unknown>;
  return mapKinds<StoreUpdates>((kind) => readRecords(kind, lists[kind]));
}

/** Skips invalid records, so that one of them doesn't cause the rest of the write to be lost. */
function readRecords(kind: StoreKind, list: unknown): StoreRecord[] {
  if (!Array.isArray(list)) return [];
  return list.flatMap((data) => {
    try {
      const record = toModel(kind, data);
      // Throwing here sends a record without a usable ID down the same path as one that `toModel`
      // rejects: it is logged and left out. If the second of three records is bad, the first and
      // third are still returned in their order.
      if (typeof record.id !== 'string') throw new Error(`A ${kind} record has no ID`);
      return [record];
    } catch (error) {
      logError(error, 'DesktopSyncMain#update()');
      return [];
    }
  });
}
