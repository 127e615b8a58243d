/*
 * Collects the listed fields of the sync store, plus the given update version, into one plain
 * object.
 */
import type { SyncStore } from '../model/store/SyncStore';
import { SNAPSHOT_INDEXES, type SyncStoreSnapshot } from '../model/store/SyncStoreSnapshot';
import { TYPES } from '../model/store/TYPES';

/**
 * `satisfies` rejects a name that is not in the snapshot type, but does not notice a missing one.
 * A new snapshot field must be added here by hand.
 */
const KEYS = [
  ...TYPES,
  ...SNAPSHOT_INDEXES,
  'categoriesUncheckedTaskIds',
  'clientSyncCounter',
  'lastUpdateDate',
] as const satisfies readonly (keyof SyncStoreSnapshot)[];

/** Returns a read-only view of the store's live maps and counters. */
export function readSyncStore(store: SyncStore, updateVersion: number): SyncStoreSnapshot {
  const snapshot: Record<string, unknown> = { updateVersion };
  // Maps are shared by reference, so later changes inside them show in the snapshot. A field
  // reassigned on the store does not.
  for (const key of KEYS) snapshot[key] = store[key];
  return snapshot as unknown as SyncStoreSnapshot;
}
