import type { PerKind, StoreKind } from './StoreRecords';
import { TYPES } from './TYPES';

/** Builds an object with one value per record kind, in the order of `TYPES`. */
export function mapKinds<Value>(getValue: (kind: StoreKind) => Value): PerKind<Value> {
  return Object.fromEntries(TYPES.map((kind) => [kind, getValue(kind)])) as PerKind<Value>;
}
