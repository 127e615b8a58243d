import { useCallback } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncContext } from '../store/SyncContext';
import { findLastCompletion } from './restoreRecurrentTask';
import { isRepeatingMethod, isTaskVisibleInGroup } from './taskPredicates';

/**
 * Returns what a list shows in the place of a task whose checkbox was clicked, even if a filter hides it now. For a
 * repeating task, which has advanced to its next date, this is the completed copy, so that a second click undoes the
 * first.
 */
export function useFindTickedTask(): (before: TaskRecord) => TaskRecord | undefined {
  const { read } = useSyncContext();
  return useCallback(
    (before) => {
      const { task: tasks } = read();
      const task = tasks.get(before.id);
      if (!task || !isTaskVisibleInGroup(task)) return undefined;
      const hasAdvanced =
        task.status === TaskStatus.UNCHECKED &&
        isRepeatingMethod(task.repeatingMethod) &&
        task.dueDate !== before.dueDate;
      return (hasAdvanced && findLastCompletion(task, tasks.values())) || task;
    },
    [read],
  );
}
