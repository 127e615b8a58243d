import { z } from 'zod';

/** All record kinds, in the order in which parents come before what belongs to them. */
export const KIND_NAMES = [
  'user',
  'category',
  'label',
  'task',
  'attachment',
  'space',
  'board',
  'section',
  'tag',
  'customField',
  'card',
  'customFieldValue',
  'cardChecklist',
  'checklistItem',
  'cardAttachment',
  'groceryBoard',
  'grocerySection',
  'groceryCard',
  'userCustomView',
  'myDayEntry',
] as const;

export type KindName = (typeof KIND_NAMES)[number];

/** A record's fields as they travel. */
export type RecordData = Record<string, unknown>;

export interface RecordField {
  /** What a client may send; anything else is refused. */
  readonly schema: z.ZodType;
  /** Stands for a value that is absent. */
  readonly initial: unknown;
  /** `xUpdateTime` travels beside the field x. */
  readonly isTimed: boolean;
  /**
   * client: taken from pushes · creator: only from the push that makes the record ·
   * service: never taken · reader: each reader has an own value, taken from that reader's pushes.
   */
  readonly writer: 'client' | 'creator' | 'service' | 'reader';
}

export interface RecordKind {
  readonly name: KindName;
  readonly fields: Readonly<Record<string, RecordField>>;
  /** Only requests make such records; a push can't. */
  readonly isCreatedByService: boolean;
  /** The field whose values take the record away from the clients; `removed` is the one the service writes. */
  readonly removal: {
    readonly field: string;
    isRemoved(value: unknown): boolean;
    readonly removed: unknown;
  } | null;
  /** `user`: belongs to whoever makes it · `parent`: to the workspace or board of what it belongs to. */
  readonly owner: 'user' | 'parent';
  /** Keys of the records that it can't be without. */
  readonly belongsTo: (data: RecordData) => readonly string[];
  /** Key of the one that it goes and comes back with. */
  readonly parentOf: (data: RecordData) => string | null;
}

export const id = z.string().regex(/^[\w-]{1,64}$/);
export const text = z.string();
export const position = z.string().nullable();
export const flag = z.boolean();
export const time = z.number();
export const plainObject = z.record(z.string(), z.unknown());
export const anything = z.unknown();

/** A value that several devices may change; the time of its last change travels beside it. */
export function timed(schema: z.ZodType, initial: unknown): RecordField {
  return { schema, initial, isTimed: true, writer: 'client' };
}

export function plain(schema: z.ZodType, initial: unknown): RecordField {
  return { schema, initial, isTimed: false, writer: 'client' };
}

/** Never changes after the record was made. */
export function fixed(schema: z.ZodType, initial: unknown): RecordField {
  return { schema, initial, isTimed: false, writer: 'creator' };
}

export function serviceOwned(initial: unknown, { isTimed = false } = {}): RecordField {
  return { schema: anything, initial, isTimed, writer: 'service' };
}

export function perUser(schema: z.ZodType, initial: unknown, { isTimed = false } = {}): RecordField {
  return { schema, initial, isTimed, writer: 'reader' };
}

export const creationDate = fixed(time.nullable(), null);

export function defineKind(
  name: KindName,
  fields: RecordKind['fields'],
  rules: Partial<Omit<RecordKind, 'name' | 'fields'>> = {},
): RecordKind {
  const belongsTo = rules.belongsTo ?? (() => []);
  return {
    name,
    fields,
    isCreatedByService: false,
    removal: null,
    owner: 'parent',
    belongsTo,
    parentOf: (data) => belongsTo(data)[0] ?? null,
    ...rules,
  };
}

/** Numbered states: the record leaves with any of `gone`. */
export function removedByStatus(...gone: readonly [number, ...number[]]): RecordKind['removal'] {
  return { field: 'status', isRemoved: (value) => gone.includes(value as number), removed: gone.at(-1) };
}

export function keyOf(kind: KindName, id: unknown): string {
  return `${kind}/${id}`;
}
