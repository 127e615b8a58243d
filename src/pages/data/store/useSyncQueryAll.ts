import { useSyncExternalStore } from 'react';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { SharedRecords } from './SharedRecords';
import { useSyncContext } from './SyncContext';

/** All records of a kind by id, in the store's order; the same object until one of them changes. */
export function useSyncQueryAll<K extends StoreKind>(kind: K): SharedRecords<StoreRecords[K]> {
  const { onAnyUpdate, getRecords } = useSyncContext();
  return useSyncExternalStore(onAnyUpdate, () => getRecords(kind));
}
