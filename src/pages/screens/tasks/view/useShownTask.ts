import { useLayoutEffect, useMemo, useRef } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';

/**
 * Chooses the task for the pane: the opened task, else the previously shown task if it is still listed, else
 * the first task.
 */
export function useShownTask(groups: TaskGroups, selectedTask: TaskRecord | null): TaskRecord | undefined {
  const lastId = useRef<string>(undefined);
  const shown = useMemo(() => {
    if (selectedTask) return selectedTask;
    const keptId = lastId.current;
    for (const [, tasks] of keptId ? groups : []) {
      const kept = tasks.find(({ id }) => id === keptId);
      if (kept) return kept;
    }
    return groups.map(([, tasks]) => tasks[0]).find(Boolean);
  }, [groups, selectedTask]);
  useLayoutEffect(() => {
    lastId.current = shown?.id;
  });
  return shown;
}
