import { useEffect, useMemo } from 'react';
import { createTaskFilter } from '../../../data/filters/createTaskFilter';
import type { ReadonlyTaskFilterState } from '../../../data/filters/FilterState';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncStoreSubscription } from '../../../data/store/useSyncStoreSubscription';
import type { TaskGroupsGrouper } from '../../../data/taskGroups/createTaskGroupsGrouper';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';
import type { SyncUpdates } from '../../../data/updates/SyncUpdates';

interface Options {
  /** Keep it: another one groups everything anew. */
  grouper: TaskGroupsGrouper;
  now: number;
  readonlyFilterState: ReadonlyTaskFilterState;
}

/** The grouper's groups, kept current, with the tasks that pass the filters. A group stays when none does. */
export function useSyncTaskGroups2({ grouper, now, readonlyFilterState }: Options): TaskGroups {
  const { update } = useSyncContext();
  const { selector, repairs } = useMemo(() => createGroupsSelector(grouper), [grouper]);
  const groups = useSyncStoreSubscription(selector);
  // Never while the page is being drawn or hears of a change.
  useEffect(() => {
    for (const updates of repairs.splice(0)) update(updates);
  });
  return useMemo(() => {
    if (!readonlyFilterState.meta.isFilterActive) return groups;
    const passes = createTaskFilter(readonlyFilterState, now);
    return groups.map(([meta, tasks]) => [meta, tasks.filter(passes)]);
  }, [groups, readonlyFilterState, now]);
}

function createGroupsSelector(grouper: TaskGroupsGrouper) {
  const repairs: SyncUpdates[] = [];
  const take = ({ groups, updates }: ReturnType<TaskGroupsGrouper['createGroups']>): TaskGroups => {
    if (updates) repairs.push(updates);
    return groups;
  };
  const selector: Parameters<typeof useSyncStoreSubscription<TaskGroups>>[0] = {
    getValue: (store) => take(grouper.createGroups(store, Date.now())),
    getUpdatedValue: (groups, { store, changes }) =>
      take(grouper.updateGroups(groups, { store, now: Date.now(), updates: changes })),
  };
  return { selector, repairs };
}
