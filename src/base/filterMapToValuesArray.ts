/**
 * Collects the values that pass the predicate, in the map's insertion order.
 */
export function filterMapToValuesArray<Value>(
  map: ReadonlyMap<unknown, Value>,
  predicate: (value: Value) => unknown,
): Value[] {
  const values: Value[] = [];
  for (const value of map.values()) if (predicate(value)) values.push(value);
  return values;
}
