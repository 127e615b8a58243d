/*
 * Keeps a live list of the records of one kind that match a field value. The first read scans all
 * records; after that only changed records are tested and merged into the previous result.
 */
import { useMemo } from 'react';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordChanges } from '../store/SharedRecords';
import { SharedRecords } from '../store/SharedRecords';
import { type SyncStoreSelector, useSyncStoreSubscription } from './useSyncStoreSubscription';

export enum SyncQueryModelFlag {
  EQUAL = 0,
  NOT = 1,
  /** No record matches. */
  EMPTY = 2,
}

const NO_RECORDS = SharedRecords.from<never>([]);

/** The records whose field has, or with `NOT` hasn't, exactly that value. */
export function useSyncQueryModelsByValue<K extends StoreKind, Name extends keyof StoreRecords[K]>(
  kind: K,
  name: Name,
  value: StoreRecords[K][Name],
  flag: SyncQueryModelFlag = SyncQueryModelFlag.EQUAL,
): readonly StoreRecords[K][] {
  // The selector lasts as long as these four inputs stay the same. An object value created anew on
  // each render would rebuild it every time.
  const selector = useMemo(() => createMatchSelector(kind, name, value, flag), [kind, name, value, flag]);
  return useSyncStoreSubscription(selector).list;
}

function createMatchSelector<K extends StoreKind, Name extends keyof StoreRecords[K]>(
  kind: K,
  name: Name,
  value: StoreRecords[K][Name],
  flag: SyncQueryModelFlag,
): SyncStoreSelector<SharedRecords<StoreRecords[K]>> {
  // EMPTY has to be handled before the comparison below, which would otherwise treat it like NOT.
  if (flag === SyncQueryModelFlag.EMPTY) {
    return { getValue: () => NO_RECORDS, getUpdatedValue: () => NO_RECORDS };
  }
  // Comparing the two booleans flips the test for NOT: with value 3 and a field of 5, false ===
  // false makes the record match. Objects match by reference only.
  const isMatch = (record: StoreRecords[K]) =>
    (record[name] === value) === (flag === SyncQueryModelFlag.EQUAL);
  return {
    getValue(store) {
      const records: Iterable<StoreRecords[K]> = (
        store[kind] as ReadonlyMap<string, StoreRecords[K]>
      ).values();
      return SharedRecords.from([...records].filter(isMatch));
    },
    getUpdatedValue(previous, { changes }) {
      const changed = changes[kind] as unknown as RecordChanges<StoreRecords[K]>;
      if (changed.size === 0) return previous;
      // A null entry stands for a record that was removed or no longer matches, so it must be
      // passed on rather than skipped.
      return previous.with(
        new Map(Array.from(changed, ([id, record]) => [id, record && isMatch(record) ? record : null])),
      );
    },
  };
}
