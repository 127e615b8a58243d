import { useEffect, useState } from 'react';
import type { SyncStoreSnapshot } from '../../../../model/store/SyncStoreSnapshot';
import { useSyncContext } from '../../../data/store/SyncContext';
import {
  createAnyTaskGroupsGrouper,
  type TaskGroupsView,
} from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { createTask } from '../../../data/tasks/createTask';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

interface Options {
  readonly view: TaskGroupsView;
  readonly groups: TaskGroups;
  readonly categoryId: string | null | undefined;
}

/**
 * While `isAdding` is true, returns the ID of a task beside which the view will list the next one. It is found while
 * the browser is idle, so it is undefined at first.
 */
export function useNextTaskNeighbour(isAdding: boolean, options: Options): string | undefined {
  const { read } = useSyncContext();
  const [id, setId] = useState<string>();
  const find = useStableCallback(() => findNextTaskNeighbour(read(), options));
  useEffect(() => {
    if (!isAdding) return;
    const callback = requestIdleCallback(() => setId(find()));
    return () => cancelIdleCallback(callback);
  }, [isAdding, find]);
  return id;
}

/** Adds a task to the view's groups, but not to the store. */
function findNextTaskNeighbour(
  store: SyncStoreSnapshot,
  { view, groups, categoryId }: Options,
): string | undefined {
  const labels = view.groupsLabelIdFilter ? [view.groupsLabelIdFilter] : [];
  const { task } = createTask({ title: '?', categoryId, labels, store });
  const changes = new Map([[task.id, task]]);
  const next = createAnyTaskGroupsGrouper(view).updateGroups(groups, {
    store: { ...store, task: changes },
    now: Date.now(),
    updates: { task: changes, category: new Map(), label: new Map() },
  });
  const tasks = next.groups.find(([, tasks]) => tasks.includes(task))?.[1] ?? [];
  const index = tasks.indexOf(task);
  return (tasks[index + 1] ?? tasks[index - 1])?.id;
}
