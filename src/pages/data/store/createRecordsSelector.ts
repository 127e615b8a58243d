import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { areMapsEqual } from './areMapsEqual';
import { type RecordChanges, SharedRecords } from './SharedRecords';
import type { SyncChanges } from './SyncChanges';
import type { SyncStoreSelector } from './useSyncStoreSubscription';

interface Options<K extends StoreKind> {
  kind: K;
  /** Returns the predicate that selects the records. */
  createPredicate(store: SyncStoreSnapshot): (record: StoreRecords[K]) => boolean;
  /** Returns whether the changes require a new predicate, and so a full rescan. */
  isPredicateStale?(changes: SyncChanges): boolean;
}

interface FoundRecords<Record extends { readonly id: string }> {
  readonly records: SharedRecords<Record>;
  /** Mutated in place when a new predicate selects the same records, to avoid a re-render. */
  predicate: (record: Record) => boolean;
}

/**
 * Creates a selector for the records of a kind that match a predicate. After a change, only the changed
 * records are tested again.
 */
export function createRecordsSelector<K extends StoreKind>({
  kind,
  createPredicate,
  isPredicateStale = () => false,
}: Options<K>): SyncStoreSelector<FoundRecords<StoreRecords[K]>> {
  const getValue = (store: SyncStoreSnapshot) => {
    const predicate = createPredicate(store);
    const stored = store[kind] as ReadonlyMap<string, StoreRecords[K]>;
    return { records: SharedRecords.from([...stored.values()].filter(predicate)), predicate };
  };
  return {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      if (isPredicateStale(changes)) {
        const found = getValue(store);
        return areMapsEqual(previous.records, found.records)
          ? Object.assign(previous, { predicate: found.predicate })
          : found;
      }
      const changed = changes[kind] as unknown as RecordChanges<StoreRecords[K]>;
      if (changed.size === 0) return previous;
      const { predicate } = previous;
      const records = previous.records.with(
        new Map(Array.from(changed, ([id, record]) => [id, record && predicate(record) ? record : null])),
      );
      return records === previous.records ? previous : { records, predicate };
    },
  };
}
