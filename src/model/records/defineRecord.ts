import { enableMapSet, immerable, setAutoFreeze } from 'immer';
import type { FieldsOf, FieldTable, InputFieldsOf, SourceOf } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';
import { RecordUtils } from './RecordUtils';

// For every process that holds records. Freezing a store of 10,000 tasks would cost more than it catches.
enableMapSet();
setAutoFreeze(false);

/** Registered, so that the copies of a class in the page and in its bridge recognise each other's records. */
const RECORD_NAME = Symbol.for('velmo.recordName');

interface RecordMembers<Fields, Input> {
  get<Name extends keyof Fields>(name: Name): Fields[Name];
  /** The same record when the field already holds the value, else a changed copy. */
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
  /** Only for a copy that nobody else has seen yet, or for a draft. */
  setMutable<Name extends keyof Input>(model: Fields, name: Name, value: Input[Name]): void;
  isKeyEqual(model: Fields, name: keyof Fields, value: unknown): boolean;
}

interface RecordRules<Fields> {
  /** Ids without which no record is built. */
  readonly required?: readonly (keyof Fields & string)[];
  /** Throws when the record can't stand. */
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

/** An object to copy records from. Built by JSON: V8 keeps no hidden class for one that grows field by field in a loop. */
function templateOf(defaults: Values): Values {
  const template = JSON.parse(
    JSON.stringify(defaults, (_name, value) => (value === defaults ? value : null)),
  );
  return Object.assign(template, defaults);
}

/** The class of an immutable record: its fields, defaults and types all follow from the table. */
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
      // A record's own values are converted already; sharing them keeps lists the same through every copy.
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
