/**
 * The suffixes of a field's companion fields. `UpdateTime` is the service's time of the field's last change.
 * `SyncCounter` is the store's `clientSyncCounter` at the field's last local edit.
 */
type Stamp = 'UpdateTime' | 'SyncCounter';

/** The definition of one field in the table passed to `defineRecord`. */
export interface Field<Value, Input = Value, Stamps extends Stamp = never> {
  readonly initial: Value;
  readonly stamps: readonly Stamps[];
  /** Converts an input value to the value that the record stores. */
  readonly from: ((input: Input) => Value) | undefined;
}

type From<Value, Input> = (input: Input) => Value;

export function field<Value, Input = Value>(initial: Value, from?: From<Value, Input>): Field<Value, Input> {
  return { initial, stamps: [], from };
}

/** Defines a field with a `<name>UpdateTime` companion. */
export function timed<Value, Input = Value>(
  initial: Value,
  from?: From<Value, Input>,
): Field<Value, Input, 'UpdateTime'> {
  return { initial, stamps: ['UpdateTime'], from };
}

/** Defines a field with `<name>UpdateTime` and `<name>SyncCounter` companions, for field-level merging. */
export function synced<Value, Input = Value>(
  initial: Value,
  from?: From<Value, Input>,
): Field<Value, Input, Stamp> {
  return { initial, stamps: ['UpdateTime', 'SyncCounter'], from };
}

/** Defines a field that holds the class name, so that a plain copy of the record can still be identified. */
export function typeField<Name extends string>(recordName: Name): Field<Name, unknown> {
  return field<Name, unknown>(recordName, () => recordName);
}

export function hasTypeField(value: unknown, recordName: string): boolean {
  return (value as { readonly __type?: unknown } | null | undefined)?.__type === recordName;
}

// biome-ignore lint/suspicious/noExplicitAny: `unknown` would reject fields with a narrower input type.
export type FieldTable = { readonly [name: string]: Field<any, any, any> };

type StampsOf<Table extends FieldTable, Kind extends Stamp> = {
  readonly [Name in keyof Table & string as Kind extends Table[Name]['stamps'][number]
    ? `${Name}${Kind}`
    : never]: number | null;
};

type Flat<Type> = { [Name in keyof Type]: Type[Name] };

/** The fields of a record, including the companion fields. */
export type FieldsOf<Table extends FieldTable> = Flat<
  { readonly [Name in keyof Table]: Table[Name]['initial'] } & StampsOf<Table, 'UpdateTime'> &
    StampsOf<Table, 'SyncCounter'>
>;

type InputOf<Entry> = Entry extends Field<infer _Value, infer Input, infer _Stamps> ? Input : never;

/** The input type that each field accepts. */
export type InputFieldsOf<Table extends FieldTable> = Flat<
  { readonly [Name in keyof Table]: InputOf<Table[Name]> } & StampsOf<Table, 'UpdateTime'> &
    StampsOf<Table, 'SyncCounter'>
>;

/** The constructor argument of a record. Missing fields get their defaults, and null is kept. */
export type SourceOf<Input> = { readonly [Name in keyof Input]?: Input[Name] | undefined };
