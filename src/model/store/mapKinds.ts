import type { PerKind, StoreKind } from './StoreRecords';
import { TYPES } from './TYPES';

/** Builds an object with one value per record kind, in the order of `TYPES`. */
export function mapKinds<Value>(getValue: (kind: StoreKind) => Value): PerKind<Value>;
/**
 * If the type of the values depends on the kind, as in `mapKinds<RecordsByKind>(…)`, name the type of the whole
 * object. The compiler can't check such values against their kinds.
 */
export function mapKinds<Values extends Partial<PerKind<unknown>>>(
  getValue: (kind: StoreKind) => object,
): Values;
export function mapKinds(getValue: (kind: StoreKind) => unknown): PerKind<unknown> {
  return Object.fromEntries(TYPES.map((kind) => [kind, getValue(kind)])) as PerKind<unknown>;
}
