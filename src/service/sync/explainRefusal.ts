import { truncateText } from '../../base/truncateText';
import type { MovedCards } from '../cards/MovedCards';
import { type KindName, keyOf, type RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { isDeleted, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { Caller } from '../storage/RecordStore';
import type { ActivityItem } from '../updates/ActivityItem';
import { mayPush } from './mayPush';
import type { MergedItem } from './PushedRecord';

const REASONS = {
  overtaken: ' came after another one and was not kept',
  tooLong: ' was not kept, because it was too long',
  readOnly: ' was not kept, because you can no longer edit it',
  closed: ' was not kept, because you can no longer open it',
  deleted: ' was not kept, because it was deleted',
  moved: ' was not kept, because it moved to another board',
  converted: ' was not kept, because its task has become a card',
};

const MAX_NAME_LENGTH = 100;

/** How a sentence names a place whose current name the writer may not see. */
const UNNAMED = { space: 'a workspace', board: 'a board', groceryBoard: 'a grocery list' };

/**
 * Returns a sentence that says why a text was not stored, or null if the writer doesn't miss it because they deleted
 * the record themselves.
 */
export function explainRefusal(
  changes: RecordChanges,
  movedCards: MovedCards,
  { user, device }: Caller,
  { kind, id, item, before, stored, parents }: MergedItem,
  field: string,
): ActivityItem[] | null {
  const { removal, fields } = RECORD_KINDS[kind];
  // If the service has refused the deletion too, the record comes back without the text.
  const isKept = stored !== null && !isDeleted(stored);
  if (removal && isDeleted({ kind, data: item }) && !isKept) return null;
  const known = stored ?? parents[0];
  const pushedName = describeName(changes, kind, item);
  // The workspace was deleted with everything in it, also the names of custom fields.
  if (!known) return change([plain(pushedName || UNNAMED.space)], 'deleted');

  const scope = changes.findByKey(known.scope);
  if (changes.levelOf(user, known.scope) === null) {
    const place = nameClosed(changes, user, scope);
    if (!before) return addition(place, 'closed');
    // The writer knows the record by the name in the push. Its current one may be newer than their access.
    return change(kind === 'customFieldValue' || !pushedName ? place : [plain(pushedName)], 'closed');
  }
  const deleted = findDeleted(changes, known);
  if (deleted) {
    const successor = movedCards.findSuccessor(changes, deleted);
    const removalStamp = deleted.stamps[RECORD_KINDS[deleted.kind].removal?.field ?? ''];
    const seen = Number(item[`${field}UpdateTime`] ?? 0);
    const isOwnRemoval =
      removalStamp?.[1] === device && !hasArrivedSince(changes, known, deleted, seen, device);
    if (!successor && isOwnRemoval) return null;
    const moveReason = successor?.kind === deleted.kind ? 'moved' : 'converted';
    const reason = successor ? moveReason : 'deleted';
    // The push may have renamed the deleted record, but nobody saw that name.
    if (before) return change(nameOf(changes, { ...known, data: { ...known.data, ...before } }), reason);
    return addition(nameOf(changes, deleted), reason);
  }
  const isAllowed = before
    ? mayPush(changes, known.scope, kind, field, item[field])
    : mayPush(changes, known.scope, kind, 'id', id);
  if (!isAllowed) {
    return before
      ? change(nameOf(changes, known), 'readOnly')
      : addition(nameOf(changes, findPlace(changes, known) ?? known), 'readOnly');
  }
  const isValid = fields[field]?.schema.safeParse(item[field]).success;
  return change(nameOf(changes, known), isValid ? 'overtaken' : 'tooLong');
}

/** Returns the record itself or what it belongs to, whichever was deleted, or null if neither was. */
export function findDeleted(changes: RecordChanges, record: StoredRecord): StoredRecord | null {
  if (isDeleted(record)) return record;
  for (const key of RECORD_KINDS[record.kind].belongsTo(record.data)) {
    const parent = changes.findByKey(key);
    const deleted = parent && findDeleted(changes, parent);
    if (deleted) return deleted;
  }
  return null;
}

/**
 * Whether another device has moved the record, or what it belongs to, into `deleted` after the time `seen`. Whoever
 * deleted that may not have known. The time of the move alone can't show this, because a client learns of other
 * changes before it pushes its own.
 */
function hasArrivedSince(
  changes: RecordChanges,
  record: StoredRecord,
  deleted: StoredRecord,
  seen: number,
  device: number,
): boolean {
  if (record === deleted) return false;
  return RECORD_KINDS[record.kind].belongsTo(record.data).some((key) => {
    const parent = changes.findByKey(key);
    if (!parent || findDeleted(changes, parent) !== deleted) return false;
    const reference = Object.keys(record.data).find((name) => record.data[name] === parent.id) ?? '';
    const [time, mover] = record.stamps[reference] ?? [0, device];
    return (mover !== device && time > seen) || hasArrivedSince(changes, parent, deleted, seen, device);
  });
}

function change(name: readonly ActivityItem[], reason: keyof typeof REASONS): ActivityItem[] {
  return [plain('Your change to '), ...name, plain(REASONS[reason])];
}

function addition(place: readonly ActivityItem[], reason: keyof typeof REASONS): ActivityItem[] {
  return [plain('What you added to '), ...place, plain(REASONS[reason])];
}

/**
 * Names the record and the card or board that it is in, for example "Sieve in Mix the glaze". The card or board is a
 * link, which clients show as plain text if the user can't open it.
 */
function nameOf(changes: RecordChanges, record: StoredRecord): ActivityItem[] {
  const text = describeName(changes, record.kind, record.data);
  const place = findPlace(changes, record);
  if (place === record) return [{ type: record.kind as 'card' | 'board', id: record.id, text }];
  if (!place) return [plain(text)];
  // A tag may have only a colour.
  return [...(text ? [plain(text), plain(' in ')] : []), ...nameOf(changes, place)];
}

function nameClosed(changes: RecordChanges, user: string, place: StoredRecord | null): ActivityItem[] {
  const level = changes.levelOf(user, keyOf('space', place?.data.spaceId));
  const isListed = place?.kind !== 'space' && !place?.data.isPrivate && level !== null && level !== 'GUEST';
  if (place && isListed) return nameOf(changes, place);
  return [plain(UNNAMED[place?.kind as keyof typeof UNNAMED] ?? UNNAMED.board)];
}

/** A custom value has the name of its field. */
export function describeName(changes: RecordChanges, kind: KindName, data: RecordData): string {
  const named = kind === 'customFieldValue' ? changes.find('customField', data.customFieldId)?.data : data;
  const name = String(named?.name ?? named?.title ?? named?.displayName ?? '');
  return truncateText(name, MAX_NAME_LENGTH);
}

/** Returns the card that the record is or belongs to, or else the board. */
function findPlace(changes: RecordChanges, record: StoredRecord): StoredRecord | null {
  if (record.kind === 'card' || record.kind === 'board') return record;
  const parentKey = RECORD_KINDS[record.kind].parentOf(record.data);
  const parent = parentKey === null ? null : changes.findByKey(parentKey);
  return parent && findPlace(changes, parent);
}

function plain(text: string): ActivityItem {
  return { type: 'text', text };
}
