/*
 * Subscribes to the store through a selector made from the grouper. Grouping can also yield
 * updates for the store; these wait in `repairs` until an effect after the render sends them off.
 */
import { useEffect, useMemo } from 'react';
import { useSyncStoreSubscription } from '../../data/hooks/useSyncStoreSubscription';
import { useSyncContext } from '../../data/store/SyncContext';
import type { TaskGroupsGrouper } from '../../data/tasks/createTaskGroupsGrouper';
import type { TaskGroups } from '../../data/tasks/TaskGroup';
import type { SyncUpdates } from '../../data/updates/SyncUpdates';

/** The grouper's groups, kept current. Keep the grouper: another one groups everything anew. */
export function useSyncTaskGroups2(grouper: TaskGroupsGrouper): TaskGroups {
  const { update } = useSyncContext();
  const { selector, repairs } = useMemo(() => createGroupsSelector(grouper), [grouper]);
  const groups = useSyncStoreSubscription(selector);
  // Never while the page is being drawn or hears of a change.
  useEffect(() => {
    // `splice(0)` empties the list before the first update goes out, so none is sent twice and
    // repairs that follow from it wait for their own turn.
    for (const updates of repairs.splice(0)) update(updates);
  });
  return groups;
}

function createGroupsSelector(grouper: TaskGroupsGrouper) {
  const repairs: SyncUpdates[] = [];
  const take = ({ groups, updates }: ReturnType<TaskGroupsGrouper['createGroups']>): TaskGroups => {
    if (updates) repairs.push(updates);
    return groups;
  };
  // The first value groups the whole store; later ones start from the previous groups and the
  // changes.
  const selector: Parameters<typeof useSyncStoreSubscription<TaskGroups>>[0] = {
    getValue: (store) => take(grouper.createGroups(store, Date.now())),
    getUpdatedValue: (groups, { store, changes }) =>
      take(grouper.updateGroups(groups, { store, now: Date.now(), updates: changes })),
  };
  return { selector, repairs };
}
