/** A `filter` predicate that drops null and undefined but keeps other falsy values. */
export function nonNullableGuard<Value>(value: Value): value is NonNullable<Value> {
  return value != null;
}
