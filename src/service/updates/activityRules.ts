import { membersOf } from '../boards/members';
import { describeDay } from '../cards/cardDateRules';
import { CardStatus, ChecklistItemStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { isRemoved, NO_DEVICE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { type ActivityItem, describeActivity, toItem, userItem } from './ActivityItem';
import { notifySubscribers } from './notifySubscribers';
import type { UpdateLog } from './UpdateLog';

/** Records card changes in the feeds, marks the card as unread and notifies the new owners of cards and checklist items. */
export function addActivityRules({ records, updates }: Service): void {
  records.onChange('card', (changes, card, before) => {
    // A deleted card can still receive late pushes, for example after it has moved to another board.
    if (card.data.status === CardStatus.DELETED) return;
    // A card that moves to another board becomes a new record, but brings its feed along.
    const isMoved = before.id === undefined && updates.hasFeed(card);
    if (changes.user !== null || changes.source !== null) {
      const texts = isMoved
        ? [describeActivity(changes, ' moved ', card, ' to ', changes.findByKey(card.scope))]
        : before.id === undefined
          ? [describeActivity(changes, ' created ', card)]
          : describeChange(changes, card, amendCreation(updates, changes, card, before));
      for (const text of texts) updates.addToCard(changes, card, text);
      // Nobody needs to read that a card repeats.
      if (texts.length > 0 && !changes.repeatedCards.has(card)) markUnread(changes, card);
      notifySubscribers(updates, changes, { card, before, isNew: before.id === undefined && !isMoved });
      // The card disappears from the user's board, who may not know that the section was archived.
      const late =
        changes.user !== null && before.status === CardStatus.ACTIVE && describeLateArrival(changes, card);
      if (late) updates.notify(changes, changes.user, { text: late });
    }
    // A card that continues a series, or that the service creates by itself, is a copy. Its owners have been notified of
    // the original.
    const isCopy = before.id === undefined && (changes.user === null || changes.repeatedCards.has(card));
    if (!isMoved && !isCopy) notifyNewOwners(updates, changes, card, before);
  });
  records.onChange('checklistItem', (changes, item, before) => {
    const checklist = changes.find('cardChecklist', item.data.checklistId);
    const card = changes.find('card', checklist?.data.cardId);
    // An item that the service creates with owners belongs to a card that was copied or moved.
    const isCopy = before.id === undefined && item.stamps['']?.[1] === NO_DEVICE;
    if (card && !isCopy) notifyNewOwners(updates, changes, card, before, item);
    const isChecked =
      before.status === ChecklistItemStatus.UNCHECKED && item.data.status === ChecklistItemStatus.CHECKED;
    if (card && isChecked) addPartToFeed(updates, changes, card, [' checked ', item, ' on ', card]);
  });
  records.onChange('cardAttachment', (changes, file, before) => {
    const card = changes.find('card', file.data.cardId);
    // A file that the service creates belongs to a new card.
    const isAdded = before.id === undefined && file.stamps['']?.[1] !== NO_DEVICE;
    if (card && isAdded) addPartToFeed(updates, changes, card, [' added ', file, ' to ', card]);
  });
}

function addPartToFeed(
  updates: UpdateLog,
  changes: RecordChanges,
  card: StoredRecord,
  parts: readonly (string | StoredRecord)[],
): void {
  updates.addToCard(changes, card, describeActivity(changes, ...parts));
  markUnread(changes, card);
}

function notifyNewOwners(
  updates: UpdateLog,
  changes: RecordChanges,
  card: StoredRecord,
  before: RecordData,
  item: StoredRecord | null = null,
): void {
  const members = membersOf(changes.findByKey(card.scope)?.data ?? {});
  const oldOwners = (before.owners ?? []) as readonly string[];
  for (const owner of findAdded(item ?? card, before, 'owners')) {
    const member = Object.hasOwn(members, owner) ? members[owner] : undefined;
    // An assigned person who creates an account gets an ID in place of the e-mail address.
    if (!member || owner === changes.user || oldOwners.includes(member.email.toLowerCase())) continue;
    const text: ActivityItem[] =
      changes.user === null
        ? [
            { type: 'card', id: card.id, text: String(card.data.name) },
            { type: 'text', text: ' was assigned to you' },
          ]
        : describeActivity(changes, ' assigned you to ', item, item && ' on ', card);
    updates.notify(changes, owner, { text, actions: [{ type: 'myday', payload: { card: card.id } }] });
  }
}

/**
 * Returns a sentence for a card that was archived only because its section had been, before the user added the card to
 * it, or null for any other card.
 */
function describeLateArrival(changes: RecordChanges, card: StoredRecord): ActivityItem[] | null {
  const section = changes.find('section', card.data.sectionId);
  const isLate = section && isRemoved(section) && Number(section.data.statusUpdateTime) < changes.time;
  return isLate ? [card, ' was archived with ', section].map(toItem) : null;
}

/**
 * If a date has just been taken out of a new card's name, changes the feed's entry about its creation. Returns what the
 * card's other changes are to be compared with.
 */
function amendCreation(
  updates: UpdateLog,
  changes: RecordChanges,
  card: StoredRecord,
  before: RecordData,
): RecordData {
  const { name, dueDate } = card.data;
  const isAmended =
    isDateTakenFromName(card, before) &&
    updates.amendCreation(changes, card, describeActivity(changes, ' created ', card));
  return isAmended ? { ...before, name, dueDate } : before;
}

/** Whether the card has got a due date in place of words of its name, as in "Paint tomorrow". */
function isDateTakenFromName({ data }: StoredRecord, before: RecordData): boolean {
  const words = new Set(String(before.name).split(/\s+/));
  const isShortened = String(data.name).length < String(before.name).length;
  const keepsWords = String(data.name)
    .split(/\s+/)
    .every((word) => words.has(word));
  return !before.dueDate && Boolean(data.dueDate) && isShortened && keepsWords;
}

function describeChange(changes: RecordChanges, card: StoredRecord, before: RecordData): ActivityItem[][] {
  const { data } = card;
  const has = (name: string) => data[name] !== before[name];
  const texts: ActivityItem[][] = [];
  if (has('status') && data.status === CardStatus.ARCHIVED)
    texts.push(describeLateArrival(changes, card) ?? describeActivity(changes, ' archived ', card));
  if (before.status === CardStatus.ARCHIVED && data.status === CardStatus.ACTIVE)
    texts.push(describeActivity(changes, ' restored ', card));
  if (has('name')) texts.push(describeActivity(changes, ` renamed “${before.name}” to `, card));
  if (has('sectionId')) {
    const [from, to] = [changes.find('section', before.sectionId), changes.find('section', data.sectionId)];
    texts.push(describeActivity(changes, ' moved ', card, ' from ', from, ' to ', to));
  }
  if (has('isChecked'))
    texts.push(describeActivity(changes, data.isChecked ? ' checked ' : ' unchecked ', card));
  if (has('dueDate')) {
    // Members in other time zones read the same text, so it leaves out the time of day.
    const timezone = changes.find('user', changes.user)?.data.timezone;
    const day = data.dueDate && describeDay(String(data.dueDate), timezone);
    const change = day ? ` set the due date to ${day} on ` : ' removed the due date from ';
    texts.push(describeActivity(changes, change, card));
  }
  for (const owner of findAdded(card, before, 'owners')) {
    texts.push([...describeActivity(changes, ' assigned ', card, ' to '), userItem(changes, owner)]);
  }
  for (const tag of findAdded(card, before, 'tags')) {
    texts.push(describeActivity(changes, ' tagged ', card, ' with ', changes.find('tag', tag)));
  }
  return texts;
}

function findAdded({ data }: StoredRecord, before: RecordData, field: 'owners' | 'tags'): string[] {
  const old = (before[field] ?? []) as readonly string[];
  return ((data[field] ?? []) as readonly string[]).filter((id) => !old.includes(id));
}

/** Marks the card as unread for every board member except the acting user. */
export function markUnread(
  changes: RecordChanges,
  card: StoredRecord,
  mentioned: ReadonlySet<string> = new Set(),
): void {
  const board = changes.findByKey(card.scope);
  for (const user of Object.keys(membersOf(board?.data ?? {}))) {
    if (user === changes.user) continue;
    const count = Number(changes.personalOf(user, card).data.unreadChatMentionCount ?? 0);
    changes.setPersonal(user, card, {
      hasUnreadActivity: true,
      ...(mentioned.has(user) && { unreadChatMentionCount: count + 1 }),
    });
  }
}
