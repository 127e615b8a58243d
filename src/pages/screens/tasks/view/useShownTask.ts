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
    const lists = groups.map(([, tasks]) => tasks);
    const kept = lastId.current ? lists.map((tasks) => tasks.find(({ id }) => id === lastId.current)) : [];
    return [...kept, ...lists.map((tasks) => tasks[0])].find(Boolean);
  }, [groups, selectedTask]);
  useLayoutEffect(() => {
    lastId.current = shown?.id;
  });
  return shown;
}
