/** What travels beside a synchronised field: when the service last saw it change, and at which local count it changed here. */
type Stamp = 'UpdateTime' | 'SyncCounter';

/** One line of a record's table. */
export interface Field<Value, Input = Value, Stamps extends Stamp = never> {
  readonly initial: Value;
  readonly stamps: readonly Stamps[];
  /** Turns what a caller gives into what the record holds. */
  readonly from: ((input: Input) => Value) | undefined;
}

type From<Value, Input> = (input: Input) => Value;

export function field<Value, Input = Value>(initial: Value, from?: From<Value, Input>): Field<Value, Input> {
  return { initial, stamps: [], from };
}

/** A field whose last change the service stamps. */
export function timed<Value, Input = Value>(
  initial: Value,
  from?: From<Value, Input>,
): Field<Value, Input, 'UpdateTime'> {
  return { initial, stamps: ['UpdateTime'], from };
}

/** A field that is merged on its own: the service stamps its changes, and so does this client. */
export function synced<Value, Input = Value>(
  initial: Value,
  from?: From<Value, Input>,
): Field<Value, Input, Stamp> {
  return { initial, stamps: ['UpdateTime', 'SyncCounter'], from };
}

/** The name of the class as part of the record's data, so that a plain copy is still recognised. */
export function typeField<Name extends string>(recordName: Name): Field<Name, unknown> {
  return field<Name, unknown>(recordName, () => recordName);
}

export function hasTypeField(value: unknown, recordName: string): boolean {
  return (value as { readonly __type?: unknown } | null | undefined)?.__type === recordName;
}

// biome-ignore lint/suspicious/noExplicitAny: `unknown` would refuse fields that take something narrower.
export type FieldTable = { readonly [name: string]: Field<any, any, any> };

type StampsOf<Table extends FieldTable, Kind extends Stamp> = {
  readonly [Name in keyof Table & string as Kind extends Table[Name]['stamps'][number]
    ? `${Name}${Kind}`
    : never]: number | null;
};

type Flat<Type> = { [Name in keyof Type]: Type[Name] };

/** The fields of a record, its stamps included. */
export type FieldsOf<Table extends FieldTable> = Flat<
  { readonly [Name in keyof Table]: Table[Name]['initial'] } & StampsOf<Table, 'UpdateTime'> &
    StampsOf<Table, 'SyncCounter'>
>;

type InputOf<Entry> = Entry extends Field<infer _Value, infer Input, infer _Stamps> ? Input : never;

/** What a caller may write into each field. */
export type InputFieldsOf<Table extends FieldTable> = Flat<
  { readonly [Name in keyof Table]: InputOf<Table[Name]> } & StampsOf<Table, 'UpdateTime'> &
    StampsOf<Table, 'SyncCounter'>
>;

/** What a record is built from: an absent field takes its default, and null stays null. */
export type SourceOf<Input> = { readonly [Name in keyof Input]?: Input[Name] | undefined };
