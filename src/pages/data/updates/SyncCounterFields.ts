import { SYNC_LOGICS } from '../../../model/store/logics/SYNC_LOGICS';
import type { PerKind } from '../../../model/store/StoreRecords';

/**
 * For each kind, maps a field to the field that stores the sync counter of its last local edit. Kinds without
 * such counters are absent.
 */
export const SyncCounterFields: Readonly<Partial<PerKind<ReadonlyMap<string, string>>>> = Object.fromEntries(
  SYNC_LOGICS.flatMap(({ name, fieldsConfiguration }) => {
    const counters = new Map(
      fieldsConfiguration.flatMap(({ field, syncCounter }) => (syncCounter ? [[field, syncCounter]] : [])),
    );
    return counters.size > 0 ? [[name, counters]] : [];
  }),
);
