import { randomUUID } from 'node:crypto';
import { pick } from 'es-toolkit';
import { ChecklistItemStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { byPosition, positionAfter } from '../storage/positions';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { findByNames } from './copyCard';
import type { MovedCards } from './MovedCards';
import { moveMyDayEntries } from './moveMyDayEntries';
import { toCardDate, toCardDay } from './toCardDate';
import { toCardRecurrence } from './toCardRecurrence';

/**
 * Creates a card from the task and deletes the task. Its sub-tasks become a checklist, its labels the board's tags
 * of the same names, and it goes on repeating. The user keeps the task's reminder.
 */
export function convertTaskToCard(
  movedCards: MovedCards,
  changes: RecordChanges,
  task: StoredRecord,
  section: StoredRecord,
  values: RecordData & { readonly id: string },
): StoredRecord {
  const { id, ...changed } = values;
  const user = changes.get('user', changes.user);
  const timezone = String(user.data.timezone ?? 'UTC');
  const card = changes.create('card', id, section.scope, {
    sectionId: section.id,
    ...toCardValues(changes, task, section, timezone),
    owners: [user.id],
    ...changed,
  });
  copyReminder(changes, task, card, user.id);
  for (const kind of ['task', 'attachment'] as const) {
    for (const part of changes.childrenOf(task, kind)) addPartOfTask(movedCards, changes, part, card);
  }
  moveMyDayEntries(movedCards, changes, task, card);
  movedCards.add(task, card);
  changes.remove(task);
  return card;
}

/** Adds a sub-task of the card's former task to the card's first checklist, or an attachment to the card. */
export function addPartOfTask(
  movedCards: MovedCards,
  changes: RecordChanges,
  part: StoredRecord,
  card: StoredRecord,
): StoredRecord {
  const { scope, id: cardId } = card;
  if (part.kind === 'attachment') {
    const file = changes.create('cardAttachment', randomUUID(), scope, {
      ...toFileValues(part.data),
      // Clients sort attachments by this date.
      creationDate: part.data.creationDate,
      cardId,
    });
    movedCards.add(part, file);
    return file;
  }
  const checklist =
    changes.childrenOf(card, 'cardChecklist').sort(byPosition)[0] ??
    changes.create('cardChecklist', randomUUID(), scope, {
      cardId,
      name: 'Checklist',
      position: positionAfter(null),
    });
  const item = changes.create('checklistItem', randomUUID(), scope, {
    ...toItemValues(part.data),
    checklistId: checklist.id,
    position: part.data.position,
  });
  movedCards.add(part, item);
  return item;
}

/** Returns the values that a card in the section takes over from a task. */
export function toCardValues(
  changes: RecordChanges,
  task: StoredRecord,
  section: StoredRecord,
  timezone: string,
): RecordData {
  const { title, note, dueDate, status } = task.data;
  const toDueDate = hasReminder(task) ? toCardDate : toCardDay;
  return {
    name: title,
    note,
    dueDate: dueDate ? toDueDate(Number(dueDate), timezone) : null,
    isChecked: isCompleted(status),
    recurrence: toCardRecurrence(task, { sectionId: section.id, timezone, now: changes.time }),
    tags: findByNames(changes, 'tag', getLabelNames(changes, task), section.scope),
  };
}

/** Returns the values that a checklist item takes over from a sub-task. */
export function toItemValues({ title, status }: RecordData): RecordData {
  return {
    name: title,
    status: isCompleted(status) ? ChecklistItemStatus.CHECKED : ChecklistItemStatus.UNCHECKED,
  };
}

/** Returns the values that a card's attachment takes over from a task's attachment. */
export function toFileValues(attachment: RecordData): RecordData {
  return pick(attachment, ['displayName', 'duration', 'fileSize', 'mimeType', 'url']);
}

function isCompleted(taskStatus: unknown): boolean {
  return taskStatus === 'CHECKED' || taskStatus === 'DONE';
}

function getLabelNames(changes: RecordChanges, task: StoredRecord): unknown[] {
  const labels = (task.data.labels as string[]).map((id) => changes.find('label', id));
  return labels.flatMap((label) => (label && !isRemoved(label) ? [label.data.name] : []));
}

/** Without a reminder, a task is only due on a day. The hour is the one in which it was planned for that day. */
function hasReminder({ data }: StoredRecord): boolean {
  const alert = data.alert as RecordData | null;
  return alert?.type === 'OFFSET' && alert.offset === 0;
}

function copyReminder(changes: RecordChanges, task: StoredRecord, card: StoredRecord, userId: string): void {
  if (!card.data.dueDate || !hasReminder(task)) return;
  // A card that is due on a day, rather than at a time, has presets of its own.
  const value = String(card.data.dueDate).includes('T') ? 'onTime' : 'sameDayInMorning';
  changes.setPersonal(userId, card, { userReminders: [{ id: randomUUID(), type: 'preset', value }] });
}
