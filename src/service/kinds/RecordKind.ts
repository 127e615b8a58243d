import { z } from 'zod';

/** All record kinds, with parents before their children. */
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

/** A record's fields in the wire format. */
export type RecordData = Record<string, unknown>;

export interface RecordField {
  /** Validates a pushed value. An invalid value is rejected. */
  readonly schema: z.ZodType;
  /** The default for a missing value. */
  readonly initial: unknown;
  /** Whether the field `x` has an `xUpdateTime` field with the time of its last change. */
  readonly isTimed: boolean;
  /** Whether the value is an array of IDs in which each element is merged separately. */
  readonly isSet?: boolean;
  /** The value that clients show and push while the field is missing. Pushing it is not an edit. */
  readonly clientDefault?: unknown;
  /**
   * Who can write the field:
   * - `client`: any push.
   * - `creator`: only the push that creates the record.
   * - `service`: only the service; pushed values are ignored.
   * - `user`: each user has a separate value, which that user's pushes write.
   */
  readonly writer: 'client' | 'creator' | 'service' | 'user';
}

export interface RecordKind {
  readonly name: KindName;
  readonly fields: Readonly<Record<string, RecordField>>;
  /** Whether records of this kind are created only by REST requests, never by a push. */
  readonly isCreatedByService: boolean;
  /**
   * The field that marks a record as removed, so that clients drop it, or null if the kind has none.
   * `removedValue` is the value that the service writes to remove a record.
   */
  readonly removal: {
    readonly field: string;
    isRemoved(value: unknown): boolean;
    readonly removedValue: unknown;
  } | null;
  /** The scope of a new record: the `user` who creates it, or the workspace or board of its `parent`. */
  readonly owner: 'user' | 'parent';
  /** Returns the keys of the records that must exist for this record to be stored. */
  readonly belongsTo: (data: RecordData) => readonly string[];
  /** Returns the key of the parent. A record is hidden while its parent is removed. */
  readonly parentOf: (data: RecordData) => string | null;
}

export const id = z.string().regex(/^[\w-]{1,64}$/);
export const text = z.string();
export const position = z.string().nullable();
export const flag = z.boolean();
export const time = z.number();
export const plainObject = z.record(z.string(), z.unknown());
export const anything = z.unknown();

/** A field that clients can edit and that has its own update time for detecting conflicts. */
export function timed(schema: z.ZodType, initial: unknown): RecordField {
  return { schema, initial, isTimed: true, writer: 'client' };
}

/** Like `timed`, for an array of IDs to which several users can add or from which they can remove at once. */
export function timedSet(schema: z.ZodType, initial: unknown): RecordField {
  return { ...timed(schema, initial), isSet: true };
}

/** A field that clients can edit. Conflicts are detected with the record's `lastUpdateDate`. */
export function plain(schema: z.ZodType, initial: unknown): RecordField {
  return { schema, initial, isTimed: false, writer: 'client' };
}

/** A field that is set on creation and never changes. */
export function fixed(schema: z.ZodType, initial: unknown): RecordField {
  return { schema, initial, isTimed: false, writer: 'creator' };
}

export function serviceOwned(initial: unknown, { isTimed = false } = {}): RecordField {
  return { schema: anything, initial, isTimed, writer: 'service' };
}

export function perUser(schema: z.ZodType, initial: unknown, { isTimed = false } = {}): RecordField {
  return { schema, initial, isTimed, writer: 'user' };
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

/** A record counts as removed with any of the given statuses. The service removes it with the last one. */
export function removedByStatus(...statuses: readonly [number, ...number[]]): RecordKind['removal'] {
  return {
    field: 'status',
    isRemoved: (value) => statuses.includes(value as number),
    removedValue: statuses.at(-1),
  };
}

export function keyOf(kind: KindName, id: unknown): string {
  return `${kind}/${id}`;
}
