type Value = Readonly<Record<string, unknown>>;

function findFirst(value: Value, names: readonly string[]): unknown {
  const name = names.find((candidate) => value[candidate] != null);
  return name && value[name];
}

/** The text that a custom field of whatever type holds. */
export function getCustomFieldTextValue(value: Value): string | undefined {
  const text = findFirst(value, ['text', 'email', 'url', 'phone', 'displayName']);
  return text === undefined ? undefined : String(text);
}

/** The number that a custom field of whatever type holds. */
export function getCustomFieldNumberValue(value: Value): number | undefined {
  const number = findFirst(value, ['amount', 'progress', 'number']);
  return number === undefined ? undefined : Number(number);
}
