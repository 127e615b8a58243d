import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { createTaskGroups } from '../taskGroups/createAnyTaskGroupsGrouper';
import { updateTask } from './updateTask';

/** Returns the updates that archive a view's checked tasks, or undefined if there are none. */
export function clearCompletedTasks(
  view: Parameters<typeof createTaskGroups>[0],
): { task: TaskRecord[] } | undefined {
  const { clientSyncCounter } = view.store;
  // Deduplicate, because a task can be in several groups.
  const checked = new Set(
    createTaskGroups(view).groups.flatMap(([, tasks]) =>
      tasks.filter(({ status }) => status === TaskStatus.CHECKED),
    ),
  );
  if (checked.size === 0) return undefined;
  return {
    task: Array.from(checked, (model) =>
      updateTask({ model, key: 'status', value: TaskStatus.DONE, clientSyncCounter }),
    ),
  };
}
