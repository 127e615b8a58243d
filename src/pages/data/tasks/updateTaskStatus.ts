import type { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { StoreClient } from '../store/StoreClient';
import { createTaskGroups } from '../taskGroups/createAnyTaskGroupsGrouper';
import type { TaskGroups } from '../taskGroups/TaskGroup';
import { TaskGroupsFilter } from '../taskGroups/TaskGroupsFilter';
import type { TaskGroupsStore } from '../taskGroups/TaskGroupsStore';
import { TaskGroupsType } from '../taskGroups/TaskGroupsType';
import { updateTasksInGroups } from '../taskGroups/updateTasksInGroups';
import { hasNextOccurrence } from './cloneRecurrentTask';

/** Returns the groups to use for a task that is checked outside any view: those of the task's own list. */
export function createTaskListGroups(task: TaskRecord, store: TaskGroupsStore, now: number): TaskGroups {
  return createTaskGroups({
    groupsType: TaskGroupsType.CATEGORY,
    groupsFilter: TaskGroupsFilter.CATEGORY,
    groupsCategoryIdFilter: task.categoryId,
    store,
    now,
  }).groups;
}

/**
 * Returns an action that checks, unchecks or archives a task, advancing it if it repeats. Call the action
 * with the store client.
 */
export function updateTaskStatus(taskId: string, status: TaskStatus, now = Date.now()) {
  return ({ read, update }: Pick<StoreClient, 'read' | 'update'>): void => {
    const store = read();
    const task = store.task.get(taskId);
    if (!task) throw new Error(`updateTaskStatus(): task "${taskId}" doesn't exist`);
    // Building groups scans all tasks, so only do it for a repeating task, which needs them.
    const groups = hasNextOccurrence(task, now) ? createTaskListGroups(task, store, now) : [];
    const updates = updateTasksInGroups({
      ops: [{ id: taskId, key: 'status', value: status }],
      groups,
      now,
      store,
    });
    if (updates) update(updates);
  };
}
