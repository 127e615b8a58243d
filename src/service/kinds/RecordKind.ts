import { z } from 'zod';
import { json, text } from './texts';

/** The greatest distance from 1970 that a `Date` can have, in milliseconds. */
const MAX_TIME = 8.64e15;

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
   * Only present if people type the value. Returns it as text, which goes back to its writer if the service
   * doesn't store it.
   */
  readonly toText?: (value: unknown) => string;
  /**
   * Who can write the field:
   * - `client`: any push.
   * - `creator`: only the push that creates the record.
   * - `service`: only the service; pushed values are ignored.
   * - `user`: each user has a separate value, which that user's pushes write.
   */
  readonly writer: 'client' | 'creator' | 'service' | 'user';
}

/** How a record is marked as removed, so that clients drop it. */
export interface RecordRemoval {
  readonly field: string;
  isRemoved(value: unknown): boolean;
  /** The value that the service writes to remove a record. */
  readonly removedValue: unknown;
  /** A record with this value is still listed somewhere, and can be restored. */
  readonly archivedValue?: unknown;
}

export interface RecordKind {
  readonly name: KindName;
  readonly fields: Readonly<Record<string, RecordField>>;
  /** Whether records of this kind are created only by REST requests, never by a push. */
  readonly isCreatedByService: boolean;
  /** Null if records of this kind can't be removed. */
  readonly removal: RecordRemoval | null;
  /** The scope of a new record: the `user` who creates it, or the workspace or board of its `parent`. */
  readonly owner: 'user' | 'parent';
  /** Returns the keys of the records that must exist for this record to be stored. */
  readonly belongsTo: (data: RecordData) => readonly string[];
  /** Returns the key of the parent. A record is hidden while its parent is removed. */
  readonly parentOf: (data: RecordData) => string | null;
}

export const id = z.string().regex(/^[\w-]{1,64}$/);
export const flag = z.boolean();
export const time = z.number().min(-MAX_TIME).max(MAX_TIME);
export const position = text.nullable();
export const plainObject = z.record(z.string(), json);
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

/** Marks a field as text that people type. */
export function typed(
  field: RecordField,
  toText = (value: unknown) => (typeof value === 'string' ? value : ''),
): RecordField {
  return { ...field, toText };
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
export function removedByStatus(...statuses: readonly [number, ...number[]]): RecordRemoval {
  return {
    field: 'status',
    isRemoved: (value) => statuses.includes(value as number),
    removedValue: statuses.at(-1),
  };
}

/** Like `removedByStatus`, for a kind whose records can be restored from the archive. */
export function archivedByStatus(archived: number, ...others: readonly number[]): RecordRemoval {
  return { ...removedByStatus(archived, ...others), archivedValue: archived };
}

export function keyOf(kind: KindName, id: unknown): string {
  return `${kind}/${id}`;
}
