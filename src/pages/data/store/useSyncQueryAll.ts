import { useSyncExternalStore } from 'react';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { SharedRecords } from './SharedRecords';
import { useSyncContext } from './SyncContext';

/**
 * Returns all records of a kind by ID, including archived and deleted ones that are not yet synced. It
 * re-renders whenever any of them changes, so prefer `useSyncQueryModelById` or an atom selector.
 */
export function useSyncQueryAll<K extends StoreKind>(kind: K): SharedRecords<StoreRecords[K]> {
  const { onAnyUpdate, getRecords } = useSyncContext();
  return useSyncExternalStore(onAnyUpdate, () => getRecords(kind));
}
