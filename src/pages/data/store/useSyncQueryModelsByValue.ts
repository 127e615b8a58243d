import { useMemo } from 'react';
import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import { createRecordsSelector } from './createRecordsSelector';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

export enum SyncQueryModelFlag {
  EQUAL = 0,
  NOT = 1,
  /** Matches no records, which disables the query. */
  EMPTY = 2,
}

/** Returns the records whose field strictly equals the value or, with `NOT`, differs from it. */
export function useSyncQueryModelsByValue<K extends StoreKind, Name extends keyof StoreRecords[K]>(
  kind: K,
  name: Name,
  value: StoreRecords[K][Name],
  flag: SyncQueryModelFlag = SyncQueryModelFlag.EQUAL,
): readonly StoreRecords[K][] {
  const selector = useMemo(() => {
    const isMatch = (record: StoreRecords[K]) =>
      flag !== SyncQueryModelFlag.EMPTY && (record[name] === value) === (flag === SyncQueryModelFlag.EQUAL);
    return createRecordsSelector({ kind, createPredicate: () => isMatch });
  }, [kind, name, value, flag]);
  return useSyncStoreSubscription(selector).records.list;
}
