import { randomUUID } from 'node:crypto';
import { ChecklistItemStatus } from '../kinds/enums';
import type { RecordData } from '../kinds/RecordKind';
import { positionAfter } from '../storage/positions';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { findByNames } from './copyCard';
import { moveMyDayEntries } from './moveCard';
import { toCardDate } from './toCardDate';
import { toCardRecurrence } from './toCardRecurrence';

/**
 * Creates a card from the task and deletes the task. Its sub-tasks become a checklist, its labels the board's tags
 * of the same names, and it goes on repeating. The user keeps the task's reminder.
 */
export function convertTaskToCard(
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
    name: task.data.title,
    note: task.data.note,
    dueDate: task.data.dueDate ? toCardDate(Number(task.data.dueDate), timezone) : null,
    recurrence: toCardRecurrence(task, { sectionId: section.id, timezone, now: changes.time }),
    isChecked: task.data.status === 'CHECKED',
    tags: findByNames(changes, 'tag', getLabelNames(changes, task), section.scope),
    owners: [user.id],
    ...changed,
  });
  copyReminder(changes, task, card, user.id);
  copySubTasks(changes, task, card);
  for (const { data } of changes.childrenOf(task, 'attachment')) {
    const { displayName, duration, fileSize, mimeType, url } = data;
    const file = { displayName, duration, fileSize, mimeType, url };
    changes.create('cardAttachment', randomUUID(), section.scope, { ...file, cardId: id });
  }
  moveMyDayEntries(changes, task, card);
  changes.remove(task);
  return card;
}

function getLabelNames(changes: RecordChanges, task: StoredRecord): unknown[] {
  const labels = (task.data.labels as string[]).map((id) => changes.find('label', id));
  return labels.flatMap((label) => (label && !isRemoved(label) ? [label.data.name] : []));
}

function copyReminder(changes: RecordChanges, task: StoredRecord, card: StoredRecord, userId: string): void {
  const alert = task.data.alert as RecordData | null;
  if (!card.data.dueDate || alert?.type !== 'OFFSET' || alert.offset !== 0) return;
  // A card that is due on a day, rather than at a time, has presets of its own.
  const value = String(card.data.dueDate).includes('T') ? 'onTime' : 'sameDayInMorning';
  changes.setPersonal(userId, card, { userReminders: [{ id: randomUUID(), type: 'preset', value }] });
}

function copySubTasks(changes: RecordChanges, task: StoredRecord, card: StoredRecord): void {
  const subTasks = changes.childrenOf(task, 'task');
  if (subTasks.length === 0) return;
  const checklistId = randomUUID();
  changes.create('cardChecklist', checklistId, card.scope, {
    cardId: card.id,
    name: 'Checklist',
    position: positionAfter(null),
  });
  for (const { data } of subTasks) {
    changes.create('checklistItem', randomUUID(), card.scope, {
      checklistId,
      name: data.title,
      position: data.position,
      status: data.status === 'CHECKED' ? ChecklistItemStatus.CHECKED : ChecklistItemStatus.UNCHECKED,
    });
  }
}
