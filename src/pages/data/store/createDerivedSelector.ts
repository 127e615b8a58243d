import type { StoreKind } from '../../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncStoreSelector } from './useSyncStoreSubscription';

/**
 * Creates a selector that recomputes its whole value whenever a record of one of `kinds` changes, and keeps
 * the previous value if `isSame` says they are equal. Use it only for cheap computations.
 */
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
