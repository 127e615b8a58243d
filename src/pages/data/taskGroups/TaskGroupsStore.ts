import type { StoreRecords } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';

type GroupedKind = 'task' | 'category' | 'label';

/** The parts of the store that task groups are built from. */
export type TaskGroupsStore = Pick<SyncStoreSnapshot, GroupedKind | 'clientSyncCounter'>;

/** Changed records by ID. Null or undefined marks a record that was removed from the store. */
export type TaskGroupsChanges = {
  readonly [K in GroupedKind]: ReadonlyMap<string, StoreRecords[K] | null | undefined>;
};
