import type { PerKind, StoreKind } from './StoreRecords';
import { TYPES } from './TYPES';

/** An object with one member for each store kind, in their fixed order. */
export function mapKinds<Value>(getValue: (kind: StoreKind) => Value): PerKind<Value> {
  return Object.fromEntries(TYPES.map((kind) => [kind, getValue(kind)])) as PerKind<Value>;
}
