import { useEffect, useMemo } from 'react';
import type { SyncStoreSnapshot } from '../../../../model/store/SyncStoreSnapshot';
import { createTaskFilter } from '../../../data/filters/createTaskFilter';
import type { ReadonlyTaskFilterState } from '../../../data/filters/FilterState';
import { useSyncLabels } from '../../../data/labels/useSyncLabels';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncStoreSubscription } from '../../../data/store/useSyncStoreSubscription';
import type { TaskGroupsGrouper } from '../../../data/taskGroups/createTaskGroupsGrouper';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { updateTask } from '../../../data/tasks/updateTask';
import type { SyncUpdates } from '../../../data/updates/SyncUpdates';

interface Options {
  /** Must be memoised: a new grouper regroups all tasks. */
  grouper: TaskGroupsGrouper;
  now: number;
  readonlyFilterState: ReadonlyTaskFilterState;
}

/** Subscribes to the grouper's groups and filters their tasks. Groups without a matching task are kept. */
export function useSyncTaskGroups2({ grouper, now, readonlyFilterState }: Options): TaskGroups {
  const { read, update } = useSyncContext();
  const { selector, repairs } = useMemo(() => createGroupsSelector(grouper), [grouper]);
  const groups = useSyncStoreSubscription(selector);
  const labels = useSyncLabels();
  // Repairs are written in an effect, because the store must not change during a render or a store event.
  useEffect(() => {
    const updates = mergeRepairs(repairs.splice(0), read());
    if (updates) update(updates);
  });
  return useMemo(() => {
    if (!readonlyFilterState.meta.isFilterActive) return groups;
    const passes = createTaskFilter(readonlyFilterState, now, labels);
    return groups.map(([meta, tasks]) => [meta, tasks.filter(passes)]);
  }, [groups, readonlyFilterState, now, labels]);
}

/**
 * Returns the latest repaired position of each task in a single update. Writing an outdated one first would move the
 * task onto a position that a later repair has given to another task, and the two would be repaired forever.
 */
function mergeRepairs(repairs: readonly SyncUpdates[], store: SyncStoreSnapshot): SyncUpdates | undefined {
  const repaired = new Map(repairs.flatMap(({ task = [] }) => task.map((item) => [item.id, item])));
  const task = [...repaired.values()].flatMap(({ id, position, positionUpdateTime }) => {
    const model = store.task.get(id);
    // The task may have been edited since, or moved by another device.
    if (!model || model.positionUpdateTime !== positionUpdateTime) return [];
    return updateTask({
      model,
      key: 'position',
      value: position,
      clientSyncCounter: store.clientSyncCounter,
    });
  });
  return task.length > 0 ? { task } : undefined;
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
