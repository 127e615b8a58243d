/*
 * Fills a `SyncStore` with partial records for tests, writing them one by one straight into the
 * store without going through a sync.
 */
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import { SyncStore } from '../../../model/store/SyncStore';
import type { SyncUpdates } from '../updates/SyncUpdates';

type Records = { readonly [K in StoreKind]?: readonly Partial<StoreRecords[K]>[] | undefined };

/** Creates a store with the given records. For tests only. */
export function createTestStore(records: Records): SyncStore {
  const store = new SyncStore();
  writeToTestStore(store, records);
  return store;
}

export function writeToTestStore(store: SyncStore, records: Records | SyncUpdates | undefined): void {
  // Undefined `records`, or a kind whose list is undefined, writes nothing, so callers can pass
  // optional data unchecked.
  for (const [kind, list = []] of Object.entries(records ?? {})) {
    for (const record of list) store.set(kind as StoreKind, record);
  }
}
