import { useSyncExternalStore } from 'react';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import { useSyncContext } from '../store/SyncContext';

/** Returns the labels that are not deleted, by ID. Every component gets the same map, so each row can call this. */
export function useSyncLabelsModelViewsMap(): ReadonlyMap<string, LabelRecord> {
  const { onAnyUpdate, getVisibleRecords } = useSyncContext();
  return useSyncExternalStore(onAnyUpdate, () => getVisibleRecords('label'));
}
