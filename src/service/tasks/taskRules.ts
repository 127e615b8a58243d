import { randomUUID } from 'node:crypto';
import type { RecordData } from '../kinds/RecordKind';
import { myDayEntryKind } from '../kinds/taskKinds';
import type { Service } from '../Service';
import { positionAfter } from '../storage/positions';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';

/** Change rules for personal lists, tasks, attachments and My Day entries. */
export function addTaskRules({ records }: Service): void {
  records.onChange('category', moveTasksOut);
  records.onChange('task', keepInList);
  records.onChange('attachment', (changes, attachment, before) => {
    if (before.id !== undefined || changes.user === null) return;
    const name = changes.find('user', changes.user)?.data.name;
    changes.set(attachment, { uploaderId: changes.user, uploaderName: name });
  });
  records.onChange('myDayEntry', (changes, entry, before) => {
    // Unpinning renews the date. A device that hasn't seen that must not move the entry to a day that has ended.
    const date = Math.max(Number(entry.data.date), Number(before.date ?? 0));
    changes.set(entry, { date, publicUserId: entry.scope.slice('user/'.length) });
  });
  records.onChange('myDayEntry', dismissLaterEntries);
}

/** Keeps only the user's first My Day entry for an object. Two devices may have added it concurrently. */
function dismissLaterEntries(changes: RecordChanges, entry: StoredRecord, before: RecordData): void {
  const { referencedObjectId, referencedObjectType, visibilityStatus } = entry.data;
  const isUnchanged =
    referencedObjectId === before.referencedObjectId && visibilityStatus === before.visibilityStatus;
  if (isUnchanged || isRemoved(entry)) return;
  const objectKey = myDayEntryKind.parentOf(entry.data);
  const object = objectKey === null ? null : changes.findByKey(objectKey);
  const candidates = object
    ? changes.childrenOf(object, 'myDayEntry')
    : changes.inScope(entry.scope, 'myDayEntry');
  const createdAt = ({ stamps }: StoredRecord) => stamps['']?.[0] ?? 0;
  const [, ...later] = candidates
    .filter(
      ({ scope, data }) =>
        scope === entry.scope &&
        data.referencedObjectId === referencedObjectId &&
        data.referencedObjectType === referencedObjectType,
    )
    .sort((a, b) => createdAt(a) - createdAt(b));
  for (const duplicate of later) changes.remove(duplicate);
}

/** Moves a deleted list's tasks to the default list. Another device may have added them concurrently. */
function moveTasksOut(changes: RecordChanges, list: StoredRecord): void {
  if (!isRemoved(list)) return;
  const categoryId = findDefaultList(changes, list.scope).id;
  for (const task of changes.childrenOf(list, 'task')) changes.set(task, { categoryId });
}

/** Moves a task whose list is gone to the default list. */
export function keepInList(changes: RecordChanges, task: StoredRecord): void {
  if (task.data.parentGlobalTaskId || isRemoved(task)) return;
  const list = changes.find('category', task.data.categoryId);
  if (list?.scope === task.scope && !isRemoved(list)) return;
  changes.set(task, { categoryId: findDefaultList(changes, task.scope).id });
}

/** Picks or creates a default list if there is none, because clients delete tasks that have no list. */
function findDefaultList(changes: RecordChanges, scope: string): StoredRecord {
  const lists = changes.inScope(scope, 'category');
  const found = lists.find(({ data }) => data.isDefault) ?? lists[0];
  if (!found) {
    return changes.create('category', randomUUID(), scope, {
      name: 'Personal',
      isDefault: true,
      position: positionAfter(null),
    });
  }
  changes.set(found, { isDefault: true });
  return found;
}
