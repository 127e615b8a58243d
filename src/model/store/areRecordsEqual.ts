import { isEqual } from 'es-toolkit';
import type { StoreRecord } from './StoreRecords';

/** Whether two records of the same class have deeply equal fields. */
export function areRecordsEqual(a: StoreRecord, b: StoreRecord): boolean {
  for (const key in a) {
    if (!Object.hasOwn(a, key)) continue;
    const name = key as keyof StoreRecord;
    if (a[name] !== b[name] && !isEqual(a[name], b[name])) return false;
  }
  return true;
}
