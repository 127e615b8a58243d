import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { areMapsEqual } from './areMapsEqual';
import { type RecordChanges, SharedRecords } from './SharedRecords';
import type { SyncChanges } from './SyncChanges';
import type { SyncStoreSelector } from './useSyncStoreSubscription';

interface Options<K extends StoreKind> {
  kind: K;
  /** Gives the test that a record must pass. */
  createPredicate(store: SyncStoreSnapshot): (record: StoreRecords[K]) => boolean;
  /** Whether the test itself must be made anew. */
  isPredicateStale?(changes: SyncChanges): boolean;
}

interface FoundRecords<Record extends { readonly id: string }> {
  readonly records: SharedRecords<Record>;
  /** Replaced in place when another one finds the same: that is nothing to draw. */
  test: (record: Record) => boolean;
}

/** The records of a kind that pass a test. After a change only the changed ones are tested. */
export function createRecordsSelector<K extends StoreKind>({
  kind,
  createPredicate,
  isPredicateStale = () => false,
}: Options<K>): SyncStoreSelector<FoundRecords<StoreRecords[K]>> {
  const getValue = (store: SyncStoreSnapshot) => {
    const test = createPredicate(store);
    const stored = store[kind] as ReadonlyMap<string, StoreRecords[K]>;
    return { records: SharedRecords.from([...stored.values()].filter(test)), test };
  };
  return {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      if (isPredicateStale(changes)) {
        const found = getValue(store);
        return areMapsEqual(previous.records, found.records)
          ? Object.assign(previous, { test: found.test })
          : found;
      }
      const changed = changes[kind] as unknown as RecordChanges<StoreRecords[K]>;
      if (changed.size === 0) return previous;
      const { test } = previous;
      const records = previous.records.with(
        new Map(Array.from(changed, ([id, record]) => [id, record && test(record) ? record : null])),
      );
      return records === previous.records ? previous : { records, test };
    },
  };
}
