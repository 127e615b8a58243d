/** As a filter it drops what is missing, and nothing else that is falsy. */
export function nonNullableGuard<Value>(value: Value): value is NonNullable<Value> {
  return value != null;
}
