import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { RecordEdit } from './RecordEdit';
import type { SyncUpdates } from './SyncUpdates';

interface EditBatch<K extends StoreKind> {
  readonly updates: readonly RecordEdit<K>[];
  readonly clientSyncCounter: number;
}

type Records<K extends StoreKind> = ReadonlyMap<string, StoreRecords[K]>;

/** Makes the function that `useStoreWriter` needs for edits that change only records of one kind. */
export function createApplyEdits<K extends StoreKind>(
  kind: K,
  update: (records: Records<K>, batch: EditBatch<K>) => Records<K>,
): (store: SyncStoreSnapshot, updates: readonly RecordEdit<K>[]) => SyncUpdates | undefined {
  return (store, updates) => {
    const records = store[kind] as unknown as Records<K>;
    const changed = update(records, { updates, clientSyncCounter: store.clientSyncCounter });
    return changed.size > 0 ? { [kind]: [...changed.values()] } : undefined;
  };
}
