import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { TaskGroupsStore } from '../taskGroups/TaskGroupsStore';
import { cloneRecurrentTask, hasNextOccurrence, type RecurrenceStore } from '../tasks/cloneRecurrentTask';
import { restoreRecurrentTask } from '../tasks/restoreRecurrentTask';
import { TaskChanges, type TaskChangesStore } from '../tasks/TaskChanges';
import { isRepeatingMethod } from '../tasks/taskPredicates';
import { updateTask } from '../tasks/updateTask';
import { createTaskListGroups } from '../tasks/updateTaskStatus';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateMyDayEntry } from './myDayEntryUpdates';

const { DISMISSED } = MyDayEntryVisibilityStatus;

type Store = RecurrenceStore & TaskChangesStore & TaskGroupsStore;

interface Options {
  updates: Iterable<RecordEdit<'myDayEntry'>>;
  store: Store;
  now?: number;
}

/**
 * Applies edits to My Day entries. Checking or unchecking an entry does the same to its task and to that
 * task's other entries. For a repeating task, that completes one occurrence, or restores it. Dismissing an entry
 * dismisses all entries of the same object.
 */
export function updateMyDayEntries({ updates, store, now = Date.now() }: Options): TaskChanges {
  const changes = new TaskChanges(store);
  const { clientSyncCounter } = store;
  for (const edit of updates) {
    const model = changes.myDayEntries.get(edit.id) ?? store.myDayEntry.get(edit.id);
    if (!model) {
      console.warn(
        `updateMyDayEntries(): You try to update myDayEntry id of "${edit.id}" that doesn't exist`,
      );
      continue;
    }
    if (model[edit.key] === edit.value) continue;
    const entry = updateMyDayEntry({ ...edit, model, clientSyncCounter }, now);
    changes.myDayEntries.set(entry.id, entry);
    if (edit.key === 'status' && entry.referencedObjectType === MyDayReferencedObjectType.VELMO_TASK) {
      propagateStatus(entry, changes, store, now);
    }
    if (edit.key === 'visibilityStatus' && edit.value === DISMISSED) {
      dismissDuplicates(entry, changes, store, now);
    }
  }
  return changes;
}

/** Until the next sync there can be an entry of the same object from another device, which would take over. */
function dismissDuplicates(entry: MyDayEntryRecord, changes: TaskChanges, store: Store, now: number): void {
  const { clientSyncCounter } = store;
  for (const id of store.tasksMyDayEntryIds.get(entry.referencedObjectId) ?? []) {
    const model = changes.myDayEntries.get(id) ?? store.myDayEntry.get(id);
    if (!model || model.visibilityStatus >= DISMISSED) continue;
    changes.myDayEntries.set(
      id,
      updateMyDayEntry({ model, key: 'visibilityStatus', value: DISMISSED, clientSyncCounter }, now),
    );
  }
}

function propagateStatus(
  { referencedObjectId: taskId, status }: MyDayEntryRecord,
  changes: TaskChanges,
  store: Store,
  now: number,
): void {
  const task = changes.getTask(taskId);
  if (!task) return;
  const { clientSyncCounter } = store;
  const isChecked = status === MyDayEntryStatus.CHECKED;
  if (isChecked && hasNextOccurrence(task, now)) {
    changes.add(cloneRecurrentTask({ taskId, groups: createTaskListGroups(task, store, now), now, store }));
  } else if (!isChecked && task.status === TaskStatus.UNCHECKED && isRepeatingMethod(task.repeatingMethod)) {
    // Checking the entry has advanced the task. If it stayed there, checking again would skip an occurrence.
    restoreRecurrentTask(task, changes, store);
  } else {
    const value = isChecked ? TaskStatus.CHECKED : TaskStatus.UNCHECKED;
    const changed = updateTask({ model: task, key: 'status', value, clientSyncCounter });
    if (changed !== task) changes.tasks.set(taskId, changed);
  }
  for (const id of store.tasksMyDayEntryIds.get(taskId) ?? []) {
    const model = changes.myDayEntries.get(id) ?? store.myDayEntry.get(id);
    if (model?.referencedObjectId !== taskId || model.status === status) continue;
    changes.myDayEntries.set(
      id,
      updateMyDayEntry({ model, key: 'status', value: status, clientSyncCounter }, now),
    );
  }
}
