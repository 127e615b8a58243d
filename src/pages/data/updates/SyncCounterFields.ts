import { SYNC_LOGICS } from '../../../model/store/logics/SYNC_LOGICS';
import type { PerKind } from '../../../model/store/StoreRecords';

/** For each kind the fields whose local changes are counted, with the field that holds the count. Not all kinds have any. */
export const SyncCounterFields: Readonly<Partial<PerKind<ReadonlyMap<string, string>>>> = Object.fromEntries(
  SYNC_LOGICS.flatMap(({ name, fieldsConfiguration }) => {
    const counters = new Map(
      fieldsConfiguration.flatMap(({ field, syncCounter }) => (syncCounter ? [[field, syncCounter]] : [])),
    );
    return counters.size > 0 ? [[name, counters]] : [];
  }),
);
