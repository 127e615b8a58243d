import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import type { TaskGroupsView } from '../taskGroups/createAnyTaskGroupsGrouper';
import { clearCompletedTasks } from './clearCompletedTasks';

function clear(store: SyncStoreSnapshot, view: TaskGroupsView) {
  const updates = clearCompletedTasks({ ...view, store });
  return [{ updatesCount: updates?.task.length ?? 0 }, updates] as const;
}

/** Returns a function that archives a view's checked tasks and returns how many there were. */
export function useSyncClearCompletedTasks(): (view: TaskGroupsView) => { updatesCount: number } {
  return useStoreCreator(clear);
}
