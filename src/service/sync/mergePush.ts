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

/** The outcome of merging one pushed record, from which its response item is built. */
export interface PushedRecord {
  readonly kind: KindName;
  readonly id: string;
  /** The fields whose pushed values were rejected. */
  readonly rejected: readonly string[];
  /** The pushed values if the record could not be stored at all, otherwise null. */
  readonly unstored: RecordData | null;
}

export type PushedModels = Readonly<
  Partial<Record<KindName, { readonly items?: readonly RecordData[] | undefined } | undefined>>
>;

/** Merges pushed records field by field and returns the outcome for each record. */
export function mergePush(changes: RecordChanges, models: PushedModels, caller: Caller): PushedRecord[] {
  return KIND_NAMES.flatMap((name) => {
    const kind = RECORD_KINDS[name];
    return sortParentsFirst(kind, models[name]?.items ?? []).flatMap((item) => {
      // Ignore records with an invalid ID, because clients would reject a response that contained one.
      if (!idSchema.safeParse(item.id).success || item.id === 'NOT_INITIALIZED_ID') return [];
      return mergeItem(changes, kind, item, caller);
    });
  });
}

/** Sorts tasks before sub-tasks, because a sub-task's parent must be stored first. */
function sortParentsFirst({ name }: RecordKind, items: readonly RecordData[]): readonly RecordData[] {
  if (name !== 'task') return items;
  return [...items].sort(
    (a, b) => Number(Boolean(a.parentGlobalTaskId)) - Number(Boolean(b.parentGlobalTaskId)),
  );
}

function mergeItem(changes: RecordChanges, kind: RecordKind, item: RecordData, caller: Caller): PushedRecord {
  const id = item.id as string;
  const pushed = readItem(kind, item);
  const record = changes.find(kind.name, id);
  if (record && hasAccess(changes, record)) {
    mergePerUserFields(changes, kind, record, item, caller);
    const rejected = mergeFields(changes, kind, record, item, pushed, caller);
    if (rejected.length > 0) changes.touch(record);
    return { kind: kind.name, id, rejected, unstored: null };
  }
  const scope =
    record || kind.isCreatedByService ? null : findScope(changes, kind, { ...pushed.values, id }, caller);
  if (scope === null || !mayPush(changes, scope, kind.name, 'id', id)) {
    return { kind: kind.name, id, rejected: [], unstored: pushed.values };
  }
  changes.create(kind.name, id, scope, pushed.values, caller.device);
  return { kind: kind.name, id, rejected: pushed.invalid, unstored: null };
}

interface PushedValues {
  /**
   * All fields that clients can write. Missing and invalid values are replaced by the field's initial value.
   */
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
  // A missing value counts as different even if its default equals the stored value. The field is then
  // reported as rejected and gets a new update time; otherwise the client would resend it forever.
  const different = Object.keys(values).filter(
    (name) => kind.fields[name]?.writer === 'client' && !isEqual(item[name], record.data[name]),
  );
  const accepted = different.filter(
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
      isValidParent(changes, kind, record, { ...record.data, [name]: values[name] }),
  );
  changes.set(record, Object.fromEntries(accepted.map((name) => [name, values[name]])), caller.device);
  return different.filter((name) => !accepted.includes(name));
}

/**
 * Whether the client knew the stored value when it edited the field. If not, another device changed the field
 * first and that change wins. A device always counts as knowing its own last write, because the response with
 * the new update time may have been lost.
 */
function hasSeenStored(record: StoredRecord, field: string, seen: unknown, { device }: Caller): boolean {
  const stamp = record.stamps[field] ?? record.stamps[''];
  return !stamp || stamp[1] === device || typeof seen !== 'number' || seen >= stamp[0];
}

/**
 * Merges per-user fields. Other users can't change them, but the service can, so a value is ignored if the
 * service has written a newer one that the client hasn't seen.
 */
function mergePerUserFields(
  changes: RecordChanges,
  kind: RecordKind,
  record: StoredRecord,
  item: RecordData,
  { user }: Caller,
): void {
  const sent = Object.entries(kind.fields).filter(
    ([name, { writer, schema }]) => writer === 'user' && schema.safeParse(item[name]).success,
  );
  if (sent.length === 0) return;
  const { changedAt, data } = changes.personalOf(user, record);
  const accepted = sent.filter(([name, { isTimed, initial }]) => {
    const [seen, stored] = isTimed
      ? [item[`${name}UpdateTime`], data[`${name}UpdateTime`]]
      : [item.userInfoLastUpdateDate, changedAt];
    return !isEqual(item[name], data[name] ?? initial) && Number(seen ?? 0) >= Number(stored ?? 0);
  });
  if (accepted.length === 0) return;
  changes.setPersonal(user, record, Object.fromEntries(accepted.map(([name]) => [name, item[name]])));
}

/**
 * Returns the scope of a new record, or null if a record that it depends on is unknown or inaccessible. A
 * record under a removed parent is accepted: it is stored as hidden and reappears if the parent is restored.
 */
function findScope(
  changes: RecordChanges,
  kind: RecordKind,
  data: RecordData,
  { user }: Caller,
): string | null {
  const dependencies = kind.belongsTo(data).map((key) => changes.findByKey(key));
  if (!dependencies.every((record) => record && hasAccess(changes, record))) return null;
  if (kind.owner === 'user') return keyOf('user', user);
  const [scope, ...others] = dependencies.map((record) => record?.scope);
  return scope !== undefined && others.every((other) => other === scope) ? scope : null;
}

/**
 * Whether the record can be moved to the parent in `data`. The parent must be live and on the same board (or,
 * for a personal record, accessible to the user), and can't be the record itself or a descendant.
 */
function isValidParent(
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
    return kind.owner === 'user' ? hasAccess(changes, target) : target.scope === record.scope;
  });
}

function hasAccess(changes: RecordChanges, record: StoredRecord): boolean {
  return changes.user !== null && changes.levelOf(changes.user, record.scope) !== null;
}
