import { useLayoutEffect, useMemo, useRef } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';

/** The task for the pane beside a list: the opened one, else the last one shown while it is listed, else the first. */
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
