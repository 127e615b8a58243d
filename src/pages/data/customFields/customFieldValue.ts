type Value = Readonly<Record<string, unknown>>;

function findFirst(value: Value, names: readonly string[]): unknown {
  const name = names.find((candidate) => value[candidate] != null);
  return name && value[name];
}

/** Returns the text of a text-like value (text, e-mail, URL, phone or display name), otherwise undefined. */
export function getCustomFieldTextValue(value: Value): string | undefined {
  const text = findFirst(value, ['text', 'email', 'url', 'phone', 'displayName']);
  return text === undefined ? undefined : String(text);
}

/** Returns the number of a numeric value (amount, progress or number), otherwise undefined. */
export function getCustomFieldNumberValue(value: Value): number | undefined {
  const number = findFirst(value, ['amount', 'progress', 'number']);
  return number === undefined ? undefined : Number(number);
}
