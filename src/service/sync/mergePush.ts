import { isEqual, pick, xor } from 'es-toolkit';
import { addPartOfTask } from '../cards/convertTaskToCard';
import type { MovedCards } from '../cards/MovedCards';
import { MyDayObjectType } from '../kinds/enums';
import {
  id as idSchema,
  KIND_NAMES,
  type KindName,
  keyOf,
  type RecordData,
  type RecordKind,
} from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import {
  elementStampKey,
  isRemoved,
  type RecordChanges,
  type Stamp,
  type StoredRecord,
} from '../storage/RecordChanges';
import type { Caller } from '../storage/RecordStore';
import { forwardToCard } from './forwardToCard';
import { forwardToSuccessor } from './forwardToSuccessor';
import { mayPush } from './mayPush';
import type { PushedRecord } from './PushedRecord';
import type { RefusedTexts } from './RefusedTexts';

export interface MergeServices {
  readonly movedCards: MovedCards;
  readonly refusedTexts: RefusedTexts;
}

export type PushedModels = Readonly<
  Partial<Record<KindName, { readonly items?: readonly RecordData[] | undefined } | undefined>>
>;

/** Merges pushed records field by field and returns the outcome for each record. */
export function mergePush(
  changes: RecordChanges,
  models: PushedModels,
  caller: Caller,
  services: MergeServices,
): PushedRecord[] {
  const merged = KIND_NAMES.flatMap((name) => {
    const kind = RECORD_KINDS[name];
    return sortParentsFirst(kind, models[name]?.items ?? []).flatMap((item) => {
      // Ignore records with an invalid ID, because clients would reject a response that contained one.
      if (!idSchema.safeParse(item.id).success || item.id === 'NOT_INITIALIZED_ID') return [];
      return mergeItem(changes, kind, item, caller, services);
    });
  });
  services.refusedTexts.giveBack(changes, caller, merged);
  return merged;
}

/** Returns the texts of a card, its checklist item or its attachment under the names that a task has for them. */
function toTaskTexts({ data }: StoredRecord): RecordData {
  return { title: data.name, note: data.note, displayName: data.displayName };
}

/** Sorts tasks before sub-tasks, because a sub-task's parent must be stored first. */
function sortParentsFirst({ name }: RecordKind, items: readonly RecordData[]): readonly RecordData[] {
  if (name !== 'task') return items;
  return [...items].sort(
    (a, b) => Number(Boolean(a.parentGlobalTaskId)) - Number(Boolean(b.parentGlobalTaskId)),
  );
}

function mergeItem(
  changes: RecordChanges,
  kind: RecordKind,
  item: RecordData,
  caller: Caller,
  services: MergeServices,
): PushedRecord {
  const id = item.id as string;
  const pushed = readItem(kind, item);
  const record = changes.find(kind.name, id);
  const before = record && { ...record.data };
  const merged = { kind: kind.name, id, item, before, stored: record, parents: [] };
  if (record && hasAccess(changes, record)) {
    const stored = mergeIntoRecord(changes, record, item, pushed, caller, services);
    const storedValues = stored.kind === kind.name ? undefined : toTaskTexts(stored);
    return { ...merged, stored, storedValues, unstored: null };
  }
  const values = withCurrentCard(changes, kind, pushed.values, services);
  const scope =
    record || kind.isCreatedByService ? null : findScope(changes, kind, { ...values, id }, caller);
  const parents = kind.belongsTo(values).flatMap((key) => changes.findByKey(key) ?? []);
  if (scope === null || !mayPush(changes, scope, kind.name, 'id', id)) {
    return { ...merged, parents, unstored: pushed.values };
  }
  const firstValue = findFirstValue(changes, kind, values);
  if (firstValue) return { ...merged, stored: firstValue, unstored: pushed.values };
  const created = changes.create(kind.name, id, scope, values, caller.device);
  mergePerUserFields(changes, kind, created, item, caller);
  const card = parents.map((parent) => services.movedCards.findSuccessor(changes, parent))[0];
  if (!card || !(kind.name === 'task' || kind.name === 'attachment'))
    return { ...merged, stored: created, unstored: null };
  // The parent was a task and is a card now.
  if (!mayPush(changes, card.scope, kind.name, 'id', id))
    return { ...merged, parents: [card], unstored: null };
  const part = addPartOfTask(services.movedCards, changes, created, card);
  return { ...merged, stored: part, storedValues: toTaskTexts(part), unstored: null };
}

/** Returns the record that has the pushed values now. */
function mergeIntoRecord(
  changes: RecordChanges,
  record: StoredRecord,
  item: RecordData,
  pushed: PushedValues,
  caller: Caller,
  { movedCards }: MergeServices,
): StoredRecord {
  const kind = RECORD_KINDS[record.kind];
  const before = { ...record.data };
  mergePerUserFields(changes, kind, record, item, caller);
  const successor = movedCards.findSuccessor(changes, record);
  // A value that can't be forwarded must not be stored here either, or it would block later ones that can.
  const scopes = successor ? [record.scope, successor.scope] : [record.scope];
  const mayWrite = (field: string, value: unknown) =>
    scopes.every((scope) => mayPush(changes, scope, kind.name, field, value, record));
  const rejected = mergeFields(changes, record, item, pushed, caller, mayWrite);
  if (rejected.length > 0) changes.touch(record);
  for (const name of rejected) {
    // A client keeps its own value of a field whose update time is unchanged, and resends it forever. The
    // stamp stays as it is, so that this doesn't count as a change that other clients have missed.
    const time = `${name}UpdateTime`;
    if (kind.fields[name]?.isTimed && item[time] === record.data[time]) record.data[time] = changes.time;
  }
  if (!successor) return record;
  if (hasAccess(changes, successor))
    mergePerUserFields(changes, kind, successor, pick(item, FORWARDED_PER_USER_FIELDS), caller);
  const removalStamp = movedCards.findRemovalStamp(changes, record);
  const removalTime = Number(item[`${kind.removal?.field}UpdateTime`]);
  const hasSeenRemoval = !removalStamp || isSeen(removalStamp, removalTime, caller);
  const push = { record, before, item, successor, hasSeenRemoval };
  if (record.kind !== successor.kind) forwardToCard(changes, push);
  else forwardToSuccessor(changes, push, movedCards.findCleared(changes, record));
  return successor;
}

/** The unread marks of a moved card start anew. */
const FORWARDED_PER_USER_FIELDS = ['userReminders', 'userRemindersUpdateTime'];

/** Custom values are missing here, because their fields stay on the old board. */
const CARD_REFERENCES: Partial<Record<KindName, string>> = {
  cardChecklist: 'cardId',
  cardAttachment: 'cardId',
  myDayEntry: 'referencedObjectId',
};

/** Attaches a new record to the successor of its card, if that card has moved to another board. */
function withCurrentCard(
  changes: RecordChanges,
  kind: RecordKind,
  values: RecordData,
  { movedCards }: MergeServices,
): RecordData {
  const field = CARD_REFERENCES[kind.name];
  const isOfTask = kind.name === 'myDayEntry' && values.referencedObjectType === MyDayObjectType.TASK;
  const object = field ? changes.find(isOfTask ? 'task' : 'card', values[field]) : null;
  const successor = field && movedCards.findSuccessor(changes, object);
  if (!successor) return values;
  const isAllowed =
    kind.owner === 'user'
      ? hasAccess(changes, successor)
      : mayPush(changes, successor.scope, kind.name, field, successor.id);
  if (!isAllowed || successor.kind !== 'card') return values;
  return {
    ...values,
    [field]: successor.id,
    ...(isOfTask && { referencedObjectType: MyDayObjectType.CARD }),
  };
}

/** Returns the value that the card already has for the same custom field. */
function findFirstValue(
  changes: RecordChanges,
  kind: RecordKind,
  values: RecordData,
): StoredRecord | undefined {
  if (kind.name !== 'customFieldValue') return undefined;
  return changes
    .childrenOf(changes.get('card', values.cardId), kind.name)
    .find(({ data }) => data.customFieldId === values.customFieldId);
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

/** Returns the names of the fields whose stored value differs from the pushed one afterwards. */
function mergeFields(
  changes: RecordChanges,
  record: StoredRecord,
  item: RecordData,
  { values, invalid }: PushedValues,
  caller: Caller,
  mayWrite: (field: string, value: unknown) => boolean,
): string[] {
  const kind = RECORD_KINDS[record.kind];
  const accepted: RecordData = {};
  const rejected: string[] = [];
  for (const [name, { writer, isSet, clientDefault }] of Object.entries(kind.fields)) {
    const stored = record.data[name];
    // A missing value counts as different even if its default equals the stored value. The field is then
    // rejected and gets a new update time; otherwise the client would resend it forever.
    if (writer !== 'client' || isEqual(item[name], stored)) continue;
    if (stored === undefined && isEqual(item[name], clientDefault)) continue;
    const seen = findSeenTime(kind, record, item, name);
    const value = isSet ? mergeSet(record, name, values[name], seen, caller) : values[name];
    const isAccepted =
      !invalid.includes(name) &&
      (isSet || hasSeen(record, name, seen, caller)) &&
      mayWrite(name, value) &&
      isValidParent(changes, kind, record, { ...record.data, [name]: value });
    if (isAccepted) accepted[name] = value;
    if (!isAccepted || !isEqual(value, item[name])) rejected.push(name);
  }
  changes.set(record, accepted, caller.device);
  return rejected;
}

/** Returns the time of the newest version of the field that the client had seen when it made the item. */
function findSeenTime(kind: RecordKind, record: StoredRecord, item: RecordData, field: string): number {
  const time = item[kind.fields[field]?.isTimed ? `${field}UpdateTime` : 'lastUpdateDate'];
  if (typeof time === 'number') return time;
  // An item without a time is normally taken as it is. But it may be a create that is repeated because its
  // response was lost, which must not revive a record that was removed since.
  return field === kind.removal?.field && isRemoved(record) ? 0 : Number.POSITIVE_INFINITY;
}

/**
 * Whether the client knew the stored value when it edited the field. If not, another device changed the field
 * first and that change wins. A device always counts as knowing its own last write, because the response with
 * the new update time may have been lost.
 */
function hasSeen(record: StoredRecord, stampKey: string, seen: number, caller: Caller): boolean {
  const stamp = record.stamps[stampKey] ?? record.stamps[''];
  return !stamp || isSeen(stamp, seen, caller);
}

function isSeen([time, writer]: Stamp, seen: number, { device }: Caller): boolean {
  return writer === device || seen >= time;
}

/** Returns the pushed set, except for the elements that another device has added or removed meanwhile. */
function mergeSet(
  record: StoredRecord,
  field: string,
  value: unknown,
  seen: number,
  caller: Caller,
): unknown {
  const [stored, pushed] = [record.data[field] ?? [], value ?? []] as [string[], string[]];
  const differences = xor(stored, pushed);
  const edits = differences.filter((element) =>
    hasSeen(record, elementStampKey(field, element), seen, caller),
  );
  return edits.length === differences.length ? value : xor(stored, edits);
}

/**
 * Merges per-user fields. Other users can't change them, but the service and the user's other devices can, so a
 * value is ignored if one of those has written a newer one that the client hasn't seen.
 */
function mergePerUserFields(
  changes: RecordChanges,
  kind: RecordKind,
  record: StoredRecord,
  item: RecordData,
  { user, device }: Caller,
): void {
  const sent = Object.entries(kind.fields).filter(
    ([name, { writer, schema }]) => writer === 'user' && schema.safeParse(item[name]).success,
  );
  if (sent.length === 0) return;
  const { changedAt, data } = changes.personalOf(user, record);
  const accepted = sent.filter(([name, { isTimed, initial }]) => {
    if (isEqual(item[name], data[name] === undefined ? initial : data[name])) return false;
    const [seen, stored] = isTimed
      ? [item[`${name}UpdateTime`], data[`${name}UpdateTime`]]
      : [item.userInfoLastUpdateDate, changedAt];
    // The response to this device's last write may still be on its way.
    const isOwn = isTimed && record.stamps[elementStampKey(name, user)]?.[1] === device;
    return isOwn || Number(seen ?? 0) >= Number(stored ?? 0);
  });
  if (accepted.length === 0) return;
  changes.setPersonal(user, record, Object.fromEntries(accepted.map(([name]) => [name, item[name]])));
  for (const [name, { isTimed }] of accepted) {
    if (isTimed) changes.stamp(record, elementStampKey(name, user), device);
  }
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
