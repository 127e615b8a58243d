function isEqual(a: unknown, b: unknown): boolean {
  return a === b || (Number.isNaN(a) && Number.isNaN(b));
}

/** Returns a getter that falls back to the default for an undefined field but keeps null. */
function createGetDefaultProperty<Fields extends object>(defaults: Fields) {
  return <Name extends keyof Fields>(name: Name, source?: Partial<Fields> | null): Fields[Name] => {
    const value = source?.[name];
    return value === undefined ? defaults[name] : value;
  };
}

/** Returns a copy with the new value, or the same record if the value is unchanged. */
function updateImmutableInstace<Model extends object, Name extends keyof Model>(
  ModelClass: new (source: Model) => Model,
  model: Model,
  name: Name,
  value: Model[Name],
): Model {
  if (isEqual(model[name], value)) return model;
  const copy = new ModelClass(model);
  copy[name] = value;
  return copy;
}

export const RecordUtils = { isEqual, createGetDefaultProperty, updateImmutableInstace };
