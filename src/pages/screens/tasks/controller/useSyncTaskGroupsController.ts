import { useMemo } from 'react';
import type { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { ReadonlyTaskFilterState } from '../../../data/filters/FilterState';
import { useSyncContext } from '../../../data/store/SyncContext';
import {
  createAnyTaskGroupsGrouper,
  type TaskGroupsView,
} from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { updateTasksInGroups } from '../../../data/taskGroups/updateTasksInGroups';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useBatchActions } from './useBatchActions';
import { useBatchSelections } from './useBatchSelections';
import { useSeriesEndConfirmation } from './useSeriesEndConfirmation';
import { useSyncTaskGroups2 } from './useSyncTaskGroups2';
import { useTaskDrops } from './useTaskDrops';

/** Returns the groups of a task view and the actions on their tasks. The actions have stable identities. */
export function useSyncTaskGroupsController({
  readonlyFilterState,
  groupsType,
  groupsFilter,
  groupsCategoryIdFilter,
  groupsLabelIdFilter,
}: TaskGroupsView & { readonly readonlyFilterState: ReadonlyTaskFilterState }) {
  const { read, update } = useSyncContext();
  const now = useNow2();
  const view = useMemo(
    (): TaskGroupsView => ({ groupsType, groupsFilter, groupsCategoryIdFilter, groupsLabelIdFilter }),
    [groupsType, groupsFilter, groupsCategoryIdFilter, groupsLabelIdFilter],
  );
  const grouper = useMemo(() => createAnyTaskGroupsGrouper(view), [view]);
  const groups = useSyncTaskGroups2({ grouper, now, readonlyFilterState });
  const batch = useBatchSelections(groups);
  const { isBatchMode, batchSelections, setIsBatch, onBatchSelectToggle } = batch;
  const confirmSeriesEnd = useSeriesEndConfirmation(batchSelections);

  const onTaskStatusChange = useStableCallback((id: string, value: TaskStatus) => {
    const store = read();
    const task = store.task.get(id);
    // A status change can arrive after an animation or a confirmation. It must not restore a task that was
    // archived in the meantime.
    if (!task || !isTaskVisibleInGroup(task)) return;
    const ops = [{ id, key: 'status', value } as const];
    const updates = updateTasksInGroups({ ops, groups, now: Date.now(), store });
    if (updates) update(updates);
    // The pane can check or archive its task during batch mode, and such a task can't be selected.
    if (batchSelections.has(id)) onBatchSelectToggle(id);
  });

  return {
    view,
    groups,
    now,
    onTaskStatusChange,
    isBatchMode,
    batchSelections,
    setIsBatch,
    onBatchSelectToggle,
    ...useTaskDrops({ grouper, groups, batch, confirmSeriesEnd }),
    ...useBatchActions({ groups, batch, confirmSeriesEnd }),
  };
}
