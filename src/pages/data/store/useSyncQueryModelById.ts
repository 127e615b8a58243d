/*
 * Reads one record through a selector that looks it up in the store first, and afterwards derives
 * its value from the changes of each update.
 */
import { useMemo } from 'react';
import { getValueWithDefault } from '../../../base/getValueWithDefault';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordChanges } from './SharedRecords';
import { type SyncStoreSelector, useSyncStoreSubscription } from './useSyncStoreSubscription';

/** The default way to read one record. Returns null if `id` is null or the record doesn't exist. */
export function useSyncQueryModelById<K extends StoreKind>(
  kind: K,
  id: string | null,
): StoreRecords[K] | null {
  return useSyncStoreSubscription(useMemo(() => createRecordSelector(kind, id), [kind, id]));
}

function createRecordSelector<K extends StoreKind>(
  kind: K,
  id: string | null,
): SyncStoreSelector<StoreRecords[K] | null> {
  // Without an ID both functions return null, so store updates never cause a re-render here.
  if (id === null) return { getValue: () => null, getUpdatedValue: () => null };
  return {
    getValue: (store) => (store[kind] as ReadonlyMap<string, StoreRecords[K]>).get(id) ?? null,
    getUpdatedValue(previous, { changes }) {
      const change = (changes[kind] as unknown as RecordChanges<StoreRecords[K]>).get(id);
      // `change` is undefined if the update doesn't contain this ID. `previous` is passed as the
      // default for that case, so an unrelated change needs no new lookup.
      return getValueWithDefault(change, previous);
    },
  };
}
