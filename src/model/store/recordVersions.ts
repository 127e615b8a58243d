import type { StoreKind, StoreRecord } from './StoreRecords';
import type { SyncStore } from './SyncStore';

/** Whether both copies are based on the same version from the service. */
export function isSameVersion(a: StoreRecord, b: StoreRecord): boolean {
  return getDate(a) === getDate(b) && getUserDate(a) === getUserDate(b);
}

/** Whether `a` is based on an older version from the service than `b`. */
export function isOlderVersion(a: StoreRecord, b: StoreRecord): boolean {
  return getDate(a) < getDate(b) || getUserDate(a) < getUserDate(b);
}

/**
 * Whether sync has overtaken a record from a REST response. That is the case if the store has a newer version,
 * or if it lacks the record although it has received all changes up to the record's date.
 */
export function isSuperseded(store: SyncStore, kind: StoreKind, fetched: StoreRecord): boolean {
  const date = getDate(fetched);
  if (date === 0) return false;
  const stored: StoreRecord | undefined = store[kind].get(fetched.id);
  return stored ? isOlderVersion(fetched, stored) : date <= store.lastUpdateDate;
}

/** Returns 0 for a record that the service has never returned. */
function getDate(record: StoreRecord): number {
  return Number(record.lastUpdateDate ?? 0);
}

/** Returns the update time of the record's per-user fields, or 0 if it has none. */
function getUserDate(record: StoreRecord): number {
  return 'userInfoLastUpdateDate' in record ? Number(record.userInfoLastUpdateDate ?? 0) : 0;
}
