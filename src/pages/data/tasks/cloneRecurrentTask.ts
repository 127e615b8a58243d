import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { deriveId } from '../../../base/deriveId';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { FileAttachmentRecord } from '../../../model/records/FileAttachmentRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getAlertNextRepeatNextOccurrence } from '../reminders/repeatReminder';
import { getChildren } from '../store/getChildren';
import { getDueDateGroupBounds, getTaskDueDateGroup } from '../taskGroups/TaskDueDateGroup';
import type { TaskGroups } from '../taskGroups/TaskGroup';
import { getPositionInGroupAtIndex } from '../taskGroups/taskGroupPositions';
import { cloneTask } from './cloneTask';
import type { TaskUpdates } from './TaskChanges';
import { isSubTaskVisible } from './taskPredicates';
import { updateTask } from './updateTask';

export type RecurrenceStore = Pick<
  SyncStoreSnapshot,
  | 'attachment'
  | 'clientSyncCounter'
  | 'task'
  | 'tasksAttachmentsIds'
  | 'tasksCheckedSubTasksIds'
  | 'tasksUncheckedSubTasksIds'
>;

interface Options {
  taskId: string;
  /** The groups of the view in which the task is being checked. */
  groups: TaskGroups;
  now: number;
  store: RecurrenceStore;
}

/** Returns whether checking the task advances it to another occurrence instead of completing it. */
export function hasNextOccurrence(task: TaskRecord, now: number): boolean {
  return getAlertNextRepeatNextOccurrence(task, now) !== null;
}

/**
 * Completes one occurrence of a repeating task. The task advances to its next due date, and a checked copy,
 * with copies of its sub-tasks and attachments, records the completed occurrence. The copies' IDs are derived, so
 * that two devices that complete the same occurrence create the same records, unless it may have been restored
 * before.
 */
export function cloneRecurrentTask({ taskId, groups, now, store }: Options): Omit<TaskUpdates, 'myDayEntry'> {
  const task = store.task.get(taskId);
  if (!task) throw new Error(`cloneRecurrentTask(): task "${taskId}" doesn't exist`);
  const { clientSyncCounter } = store;
  const subTasks = [store.tasksUncheckedSubTasksIds, store.tasksCheckedSubTasksIds]
    .flatMap((index) => getChildren(index, taskId, store.task))
    .filter(isSubTaskVisible);
  const attachments = getChildren(store.tasksAttachmentsIds, taskId, store.attachment);

  // The update times distinguish an occurrence that is completed again after the task was moved back to it. The
  // first copy may be deleted by then, and a deleted record can't be created again.
  const { alert, dueDate, dueDateUpdateTime, alertUpdateTime } = task;
  const derivedId = deriveId(
    'completedTask',
    taskId,
    dueDate ?? 0,
    dueDateUpdateTime ?? 0,
    alertUpdateTime ?? 0,
  );
  // `restoreRecurrentTask` sets this to null. If the service never received the undone completion, the update times
  // are still the same, so the derived ID may be that of the deleted copy. It is also null if another client created
  // the task without it. Two devices that complete the first occurrence of such a task record it twice.
  const mayBeRestored = alert?.repeatNextOccurrence === null;
  const completedId = mayBeRestored || store.task.has(derivedId) ? createGlobalModelId() : derivedId;
  const completed = TaskRecord.create({
    ...cloneTask(task, now, completedId),
    status: TaskStatus.CHECKED,
    repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF,
    alert: null,
  });
  return {
    attachment: attachments
      .sort((a, b) => (a.creationDate ?? 0) - (b.creationDate ?? 0))
      // Different dates keep them in this order.
      .map((attachment, index) => cloneAttachment(attachment, completedId, now + index)),
    task: [
      moveToNextOccurrence(task, groups, now, clientSyncCounter),
      completed,
      ...subTasks.map((subTask) =>
        cloneTask(subTask, now, deriveId('completedSubTask', completedId, subTask.id)).set(
          'parentGlobalTaskId',
          completedId,
        ),
      ),
      ...subTasks
        .filter(({ status }) => status !== TaskStatus.UNCHECKED)
        .map((model) => updateTask({ model, key: 'status', value: TaskStatus.UNCHECKED, clientSyncCounter })),
    ],
  };
}

/** Creates an attachment record that links the same file to another task. */
function cloneAttachment(attachment: FileAttachmentRecord, globalTaskId: string, now: number) {
  return FileAttachmentRecord.create({
    ...attachment,
    id: deriveId('completedAttachment', globalTaskId, attachment.id),
    globalTaskId,
    creationDate: now,
    lastUpdateDate: undefined,
    dirty: 1,
  });
}

function moveToNextOccurrence(
  task: TaskRecord,
  groups: TaskGroups,
  now: number,
  clientSyncCounter: number,
): TaskRecord {
  const dueDate = getAlertNextRepeatNextOccurrence(task, now);
  let model = updateTask({ model: task, key: 'dueDate', value: dueDate, clientSyncCounter });
  const alert = task.alert?.set('repeatNextOccurrence', getAlertNextRepeatNextOccurrence(model, now)) ?? null;
  model = updateTask({ model, key: 'alert', value: alert, clientSyncCounter });

  // A task that stays in the same group moves to its end. Otherwise checking it would have no visible effect.
  const bounds = getDueDateGroupBounds(now);
  const isInSameGroup =
    getTaskDueDateGroup({ ...bounds, dueDate }) === getTaskDueDateGroup({ ...bounds, dueDate: task.dueDate });
  const group = isInSameGroup && groups.find(([, tasks]) => tasks.some(({ id }) => id === task.id))?.[1];
  if (!group) return model;
  const value = getPositionInGroupAtIndex(group, group.length);
  return updateTask({ model, key: 'position', value, clientSyncCounter });
}
