import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createMyDayEntry, type NewMyDayEntry } from './myDayEntryUpdates';

function create(store: SyncStoreSnapshot, values: NewMyDayEntry) {
  const entry = createMyDayEntry({ ...values, myDayEntries: store.myDayEntry.values() });
  return [entry, { myDayEntry: [entry] }] as const;
}

/** Returns a function that adds a task, card or external item to My Day and returns the new entry. */
export function useSyncCreateMyDayEntry(): (values: NewMyDayEntry) => MyDayEntryRecord {
  return useStoreCreator(create);
}
