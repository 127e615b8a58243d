import type { StoreRecords } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';

type GroupedKind = 'task' | 'category' | 'label';

/** What groups of tasks are made from. */
export type TaskGroupsStore = Pick<SyncStoreSnapshot, GroupedKind | 'clientSyncCounter'>;

/** The records that have changed, by id; nothing in place of one that has left the store. */
export type TaskGroupsChanges = {
  readonly [K in GroupedKind]: ReadonlyMap<string, StoreRecords[K] | null | undefined>;
};
