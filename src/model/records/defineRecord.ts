import type { FieldsOf, FieldTable, InputFieldsOf, SourceOf } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';
import { RecordUtils } from './RecordUtils';

/** Marks records as objects that Immer may draft. Importing Immer for its symbol would load all of it. */
export const immerable = Symbol.for('immer-draftable');

/** A global symbol, because a page and its bridge each bundle their own copy of the record classes. */
const RECORD_NAME = Symbol.for('velmo.recordName');

interface RecordMembers<Fields, Input> {
  get<Name extends keyof Fields>(name: Name): Fields[Name];
  /** Returns a copy with the new value, or the same record if the value is unchanged. */
  set<Name extends keyof Input>(name: Name, value: Input[Name]): this;
}

interface RecordClass<Fields, Input> {
  new (source?: SourceOf<Input> | null): Fields & RecordMembers<Fields, Input>;
  create<Model>(this: new (source?: SourceOf<Input> | null) => Model, source?: SourceOf<Input> | null): Model;
  setImmutable<Model extends RecordMembers<Fields, Input>, Name extends keyof Input>(
    model: Model,
    name: Name,
    value: Input[Name],
  ): Model;
  /** Mutates the record. Use it only on an Immer draft or on a copy that has not been shared yet. */
  setMutable<Name extends keyof Input>(model: Fields, name: Name, value: Input[Name]): void;
  isKeyEqual(model: Fields, name: keyof Fields, value: unknown): boolean;
  /**
   * Makes a record of the complete, plain fields of another one, such as one received from another process. It
   * changes that object instead of copying it, which takes half the memory.
   */
  adopt(fields: object): Fields & RecordMembers<Fields, Input>;
}

interface RecordRules<Fields> {
  /** The ID fields that must be set. The constructor throws if one is missing. */
  readonly required?: readonly (keyof Fields & string)[];
  /** Throws if the record is invalid. */
  readonly check?: (fields: Fields) => void;
}

type Values = Record<string, unknown>;

function defaultsOf(table: FieldTable): Values {
  const defaults: Values = {};
  for (const [name, { initial, stamps }] of Object.entries(table)) {
    defaults[name] = initial;
    for (const stamp of stamps) defaults[`${name}${stamp}`] = null;
  }
  return defaults;
}

/**
 * Returns the object from which new records are copied. It is built with `JSON.parse` because V8 switches an
 * object that gains many fields in a loop to slow dictionary mode.
 */
function templateOf(defaults: Values): Values {
  const template = JSON.parse(
    JSON.stringify(defaults, (_name, value) => (value === defaults ? value : null)),
  );
  return Object.assign(template, defaults);
}

/** Creates an immutable record class. Its fields, defaults and types are all derived from `table`. */
export function defineRecord<Table extends FieldTable>(
  recordName: string,
  table: Table,
  rules: RecordRules<FieldsOf<Table>> = {},
): RecordClass<FieldsOf<Table>, InputFieldsOf<Table>> {
  const template = templateOf(defaultsOf(table));
  const defaults = new Map(Object.entries(template));
  const conversions = Object.entries(table).flatMap(([name, { from }]) => (from ? [{ name, from }] : []));
  const { required = [], check } = rules;

  const convert = (name: string, value: unknown): unknown => {
    const from = table[name]?.from;
    return from ? from(value) : value;
  };

  class Model {
    static create(source?: Values | null): Model {
      return new this(source);
    }

    static adopt(fields: Values): Model {
      for (const { name, from } of conversions) fields[name] = from(fields[name]);
      // biome-ignore lint/complexity/noThisInStatic: the new record must belong to the subclass.
      return Object.setPrototypeOf(fields, this.prototype);
    }

    static setImmutable(model: Model, name: string, value: unknown): Model {
      return model.set(name, value);
    }

    static setMutable(model: Values, name: string, value: unknown): void {
      model[name] = convert(name, value);
    }

    static isKeyEqual(model: Values, name: string, value: unknown): boolean {
      return RecordUtils.isEqual(model[name], value);
    }

    static [Symbol.hasInstance](value: unknown): boolean {
      return (value as Values | null | undefined)?.[RECORD_NAME as never] === recordName;
    }

    constructor(source?: Values | null) {
      const model: Values = { ...template };
      for (const name in source) {
        const value = source[name];
        if (value !== undefined && value !== defaults.get(name) && defaults.has(name)) model[name] = value;
      }
      // A record's values are already converted. Reusing them preserves array identity across copies.
      if (!(source instanceof Model)) {
        for (const { name, from } of conversions) model[name] = from(model[name]);
      }
      for (const name of required) {
        if (model[name] !== NOT_INITIALIZED_ID) continue;
        throw new Error(`${recordName}: \`${name}\` wasn't initialized`);
      }
      check?.(model as FieldsOf<Table>);
      // biome-ignore lint/correctness/noConstructorReturn: copying the template is three times faster than filling `this`.
      return Object.setPrototypeOf(model, new.target.prototype);
    }

    get [immerable](): boolean {
      return true;
    }

    get [RECORD_NAME](): string {
      return recordName;
    }

    get(name: string): unknown {
      return (this as unknown as Values)[name];
    }

    set(name: string, value: unknown): Model {
      const ModelClass = this.constructor as new (source: Values) => Values;
      const model = this as unknown as Values;
      return RecordUtils.updateImmutableInstace(ModelClass, model, name, convert(name, value)) as never;
    }
  }

  return Model as unknown as RecordClass<FieldsOf<Table>, InputFieldsOf<Table>>;
}
