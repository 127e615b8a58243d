import type { StoreKind } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncStoreSelector } from './useSyncStoreSubscription';

/** For what is cheap to compute: anew after each change of the kinds, and the old value while it says the same. */
export function createDerivedSelector<Value>(
  kinds: readonly StoreKind[],
  getValue: (store: SyncStoreSnapshot) => Value,
  isSame: (a: Value, b: Value) => boolean = Object.is,
): SyncStoreSelector<Value> {
  return {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      if (kinds.every((kind) => changes[kind].size === 0)) return previous;
      const value = getValue(store);
      return isSame(previous, value) ? previous : value;
    },
  };
}
