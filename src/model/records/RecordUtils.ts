function isEqual(a: unknown, b: unknown): boolean {
  return a === b || (Number.isNaN(a) && Number.isNaN(b));
}

/** Reads a field of plain data; an absent one takes its default, and null stays null. */
function createGetDefaultProperty<Fields extends object>(defaults: Fields) {
  return <Name extends keyof Fields>(name: Name, source?: Partial<Fields> | null): Fields[Name] => {
    const value = source?.[name];
    return value === undefined ? defaults[name] : value;
  };
}

/** The same record when the field already holds the value, else a changed copy. */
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
