/*
 * Packs the groups into a map from cid to tasks for useHeldColumns, then rebuilds the group tuples
 * around the task lists it returns.
 */
import { useMemo } from 'react';
import type { TaskGroup, TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { useFindTickedTask } from '../../../data/tasks/useFindTickedTask';
import { useHeldColumns } from '../../../kit/lists/useHeldOrder';

/** Returns the groups with the tasks that the user is ticking in their places. */
export function useHeldGroups(groups: TaskGroups, isDragging: boolean) {
  const columns = useMemo(() => new Map(groups.map(([{ cid }, tasks]) => [cid, tasks])), [groups]);
  const { shown, listProps } = useHeldColumns(columns, { isDragging, find: useFindTickedTask() });
  const shownGroups = useMemo(() => {
    // The same map coming back means nothing is held, so the original array keeps its identity.
    if (shown === columns) return groups;
    return groups.map(([meta, tasks]): TaskGroup => [meta, shown.get(meta.cid) ?? tasks]);
  }, [groups, columns, shown]);
  return { shown: shownGroups, listProps };
}
