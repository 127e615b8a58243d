import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getAlertNextRepeatNextOccurrence } from '../reminders/repeatReminder';
import { getChildren } from '../store/getChildren';
import type { RecurrenceStore } from './cloneRecurrentTask';
import type { TaskChanges } from './TaskChanges';
import { isRepeatingMethod } from './taskPredicates';
import { updateTask } from './updateTask';

/**
 * Reverses `cloneRecurrentTask` for the occurrence that was completed last. Does nothing if there is no copy of it, or
 * if that was changed since.
 */
export function restoreRecurrentTask(task: TaskRecord, changes: TaskChanges, store: RecurrenceStore): void {
  const completed = findLastCompletion(task, changes.getTasks());
  if (completed) restoreOccurrence(task, completed, changes, store);
}

/** Returns the copy that records the occurrence from which the repeating task advanced, unless it was changed since. */
export function findLastCompletion(task: TaskRecord, tasks: Iterable<TaskRecord>): TaskRecord | undefined {
  return [...tasks].find((copy) => copy.status === TaskStatus.CHECKED && isLastCompletion(copy, task));
}

/**
 * Returns the repeating task that advanced when this copy recorded its completion. Returns undefined if the task has
 * advanced again or was changed since.
 */
export function findCompletedSeries(copy: TaskRecord, tasks: Iterable<TaskRecord>): TaskRecord | undefined {
  if (copy.status !== TaskStatus.CHECKED) return undefined;
  return [...tasks].find(
    (task) =>
      task.status === TaskStatus.UNCHECKED &&
      isRepeatingMethod(task.repeatingMethod) &&
      isLastCompletion(copy, task),
  );
}

/**
 * Moves the task back to the occurrence that the copy recorded, and deletes the copy. If the copy of the occurrence
 * before that has been unchecked earlier, the task moves back to that too, so that the order of unchecking doesn't matter.
 */
export function restoreOccurrence(
  task: TaskRecord,
  completed: TaskRecord,
  changes: TaskChanges,
  store: RecurrenceStore,
): void {
  const { clientSyncCounter } = store;
  // Null is recomputed when it is needed, and tells `cloneRecurrentTask` that the next copy needs a new ID.
  const alert = task.alert?.set('repeatNextOccurrence', null) ?? null;
  let model = updateTask({ model: task, key: 'dueDate', value: completed.dueDate, clientSyncCounter });
  model = updateTask({ model, key: 'alert', value: alert, clientSyncCounter });
  model = updateTask({ model, key: 'position', value: completed.position, clientSyncCounter });

  // The sub-tasks were unchecked for the next occurrence. Their copies have the same positions.
  const copies = getChildren(store.tasksCheckedSubTasksIds, completed.id, store.task);
  const checkedPositions = new Set(copies.map(({ position }) => position));
  const subTasks = getChildren(store.tasksUncheckedSubTasksIds, task.id, store.task).flatMap((subTask) => {
    const value = checkedPositions.has(subTask.position) ? TaskStatus.CHECKED : TaskStatus.UNCHECKED;
    // A later completion that is undone at the same time may have checked it.
    const model = changes.getTask(subTask.id) ?? subTask;
    return model.status === value ? [] : [updateTask({ model, key: 'status', value, clientSyncCounter })];
  });
  const deleted = updateTask({
    model: completed,
    key: 'status',
    value: TaskStatus.DELETED,
    clientSyncCounter,
  });
  changes.add({ attachment: [], task: [model, deleted, ...subTasks] });

  const reopened = [...changes.getTasks()].find(
    (copy) =>
      copy.status === TaskStatus.UNCHECKED &&
      copy.alert === null &&
      isLastCompletion(copy, model) &&
      hasOnlyCopiedContent(copy, model, store),
  );
  if (reopened) restoreOccurrence(model, reopened, changes, store);
}

/** Returns false if deleting the copy would lose sub-tasks or attachments that were added or changed since. */
function hasOnlyCopiedContent(copy: TaskRecord, task: TaskRecord, store: RecurrenceStore): boolean {
  const listContent = ({ id }: TaskRecord) => [
    ...[store.tasksUncheckedSubTasksIds, store.tasksCheckedSubTasksIds]
      .flatMap((index) => getChildren(index, id, store.task))
      .map(({ position, title }) => `${position} ${title}`),
    ...getChildren(store.tasksAttachmentsIds, id, store.attachment).map(({ url }) => url),
  ];
  const content = new Set(listContent(task));
  return listContent(copy).every((item) => content.has(item));
}

/** Returns whether the copy records the occurrence from which the task advanced to its current due date. */
function isLastCompletion(copy: TaskRecord, task: TaskRecord): boolean {
  if (
    copy.repeatingMethod !== TaskRepeatingMethod.TASK_REPEAT_OFF ||
    copy.parentGlobalTaskId != null ||
    copy.categoryId !== task.categoryId ||
    copy.title !== task.title ||
    // Deleting the copy would lose a note that was written on it since.
    (copy.note || '') !== (task.note || '')
  ) {
    return false;
  }
  const alert = task.alert?.set('repeatNextOccurrence', null) ?? null;
  const before = { alert, dueDate: copy.dueDate, repeatingMethod: task.repeatingMethod };
  return getAlertNextRepeatNextOccurrence(before, copy.creationDate ?? 0) === task.dueDate;
}
