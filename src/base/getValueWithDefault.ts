/** Only `undefined` is replaced by the default; `null` is kept. */
export function getValueWithDefault<Value>(value: Value | undefined, defaultValue: Value): Value {
  return value === undefined ? defaultValue : value;
}

export function getValueWithLazyDefault<Value>(value: Value | undefined, create: () => Value): Value {
  return value === undefined ? create() : value;
}
