import { isEqual } from 'es-toolkit';
import {
  id as idSchema,
  KIND_NAMES,
  type KindName,
  keyOf,
  type RecordData,
  type RecordKind,
} from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { Caller } from '../storage/RecordStore';
import { mayPush } from './mayPush';

/** What the answer must say about a record that a client sent. */
export interface PushedRecord {
  readonly kind: KindName;
  readonly id: string;
  /** Fields whose values were not taken. */
  readonly refused: readonly string[];
  /** What came, when it could not be stored at all. */
  readonly unstored: RecordData | null;
}

export type PushedModels = Readonly<
  Partial<Record<KindName, { readonly items?: readonly RecordData[] | undefined } | undefined>>
>;

/** Takes what clients sent, field by field, and answers how each record fared. */
export function mergePush(changes: RecordChanges, models: PushedModels, caller: Caller): PushedRecord[] {
  return KIND_NAMES.flatMap((name) => {
    const kind = RECORD_KINDS[name];
    return inOrderOfNeed(kind, models[name]?.items ?? []).flatMap((item) => {
      // Such a record could never be answered in a way that clients accept.
      if (!idSchema.safeParse(item.id).success || item.id === 'NOT_INITIALIZED_ID') return [];
      return mergeItem(changes, kind, item, caller);
    });
  });
}

/** Tasks before their sub-tasks. */
function inOrderOfNeed({ name }: RecordKind, items: readonly RecordData[]): readonly RecordData[] {
  if (name !== 'task') return items;
  return [...items].sort(
    (a, b) => Number(Boolean(a.parentGlobalTaskId)) - Number(Boolean(b.parentGlobalTaskId)),
  );
}

function mergeItem(changes: RecordChanges, kind: RecordKind, item: RecordData, caller: Caller): PushedRecord {
  const id = item.id as string;
  const pushed = readItem(kind, item);
  const record = changes.find(kind.name, id);
  if (record && isOpenTo(changes, record)) {
    mergeReadersValues(changes, kind, record, item, caller);
    const refused = mergeFields(changes, kind, record, item, pushed, caller);
    if (refused.length > 0) changes.touch(record);
    return { kind: kind.name, id, refused, unstored: null };
  }
  const scope =
    record || kind.isCreatedByService ? null : findScope(changes, kind, { ...pushed.values, id }, caller);
  if (scope === null || !mayPush(changes, scope, kind.name, 'id', id)) {
    return { kind: kind.name, id, refused: [], unstored: pushed.values };
  }
  changes.create(kind.name, id, scope, pushed.values, caller.device);
  return { kind: kind.name, id, refused: pushed.invalid, unstored: null };
}

interface PushedValues {
  /** Every field that clients write; the initial value stands for one that is absent or invalid. */
  readonly values: RecordData;
  readonly invalid: readonly string[];
}

function readItem(kind: RecordKind, item: RecordData): PushedValues {
  const values: RecordData = {};
  const invalid: string[] = [];
  for (const [name, field] of Object.entries(kind.fields)) {
    if (field.writer === 'service') continue;
    const value = item[name];
    const isValid = value === undefined || field.schema.safeParse(value).success;
    values[name] = value === undefined || !isValid ? field.initial : value;
    if (!isValid) invalid.push(name);
  }
  return { values, invalid };
}

function mergeFields(
  changes: RecordChanges,
  kind: RecordKind,
  record: StoredRecord,
  item: RecordData,
  { values, invalid }: PushedValues,
  caller: Caller,
): string[] {
  // An absent value that stands for the stored one differs too: the client would never stop sending it.
  const different = Object.keys(values).filter(
    (name) => kind.fields[name]?.writer === 'client' && !isEqual(item[name], record.data[name]),
  );
  const taken = different.filter(
    (name) =>
      !invalid.includes(name) &&
      !isEqual(values[name], record.data[name]) &&
      hasSeenStored(
        record,
        name,
        item[kind.fields[name]?.isTimed ? `${name}UpdateTime` : 'lastUpdateDate'],
        caller,
      ) &&
      mayPush(changes, record.scope, kind.name, name, values[name]) &&
      canBelong(changes, kind, record, { ...record.data, [name]: values[name] }),
  );
  changes.set(record, Object.fromEntries(taken.map((name) => [name, values[name]])), caller.device);
  return different.filter((name) => !taken.includes(name));
}

/**
 * Otherwise somebody else changed the value since, and theirs stays. What this device wrote last it has seen,
 * whatever it says: the answer with the new time may have been lost.
 */
function hasSeenStored(record: StoredRecord, field: string, seen: unknown, { device }: Caller): boolean {
  const stamp = record.stamps[field] ?? record.stamps[''];
  return !stamp || stamp[1] === device || typeof seen !== 'number' || seen >= stamp[0];
}

/** Nobody else writes a reader's own values, but the service may have written one that the client has yet to see. */
function mergeReadersValues(
  changes: RecordChanges,
  kind: RecordKind,
  record: StoredRecord,
  item: RecordData,
  { user }: Caller,
): void {
  const sent = Object.entries(kind.fields).filter(
    ([name, { writer, schema }]) => writer === 'reader' && schema.safeParse(item[name]).success,
  );
  if (sent.length === 0) return;
  const { changedAt, data } = changes.personalOf(user, record);
  const taken = sent.filter(([name, { isTimed, initial }]) => {
    const [seen, stored] = isTimed
      ? [item[`${name}UpdateTime`], data[`${name}UpdateTime`]]
      : [item.userInfoLastUpdateDate, changedAt];
    return !isEqual(item[name], data[name] ?? initial) && Number(seen ?? 0) >= Number(stored ?? 0);
  });
  if (taken.length === 0) return;
  changes.setPersonal(user, record, Object.fromEntries(taken.map(([name]) => [name, item[name]])));
}

/**
 * The scope of a new record, or null when something that it needs is unknown or closed to the user. Below a removed
 * record it is kept out of sight, like all else there, and is back when that is.
 */
function findScope(
  changes: RecordChanges,
  kind: RecordKind,
  data: RecordData,
  { user }: Caller,
): string | null {
  const above = kind.belongsTo(data).map((key) => changes.findByKey(key));
  if (!above.every((record) => record && isOpenTo(changes, record))) return null;
  if (kind.owner === 'user') return keyOf('user', user);
  const [scope, ...others] = above.map((record) => record?.scope);
  return scope !== undefined && others.every((other) => other === scope) ? scope : null;
}

/** A record moves only within its board, and never below itself. */
function canBelong(
  changes: RecordChanges,
  kind: RecordKind,
  record: StoredRecord,
  data: RecordData,
): boolean {
  const before = kind.belongsTo(record.data);
  return kind.belongsTo(data).every((key) => {
    if (before.includes(key)) return true;
    const target = changes.findByKey(key);
    if (!target || !changes.isReachable(target) || changes.isWithin(target, record)) return false;
    return kind.owner === 'user' ? isOpenTo(changes, target) : target.scope === record.scope;
  });
}

function isOpenTo(changes: RecordChanges, record: StoredRecord): boolean {
  return changes.user !== null && changes.levelOf(changes.user, record.scope) !== null;
}
