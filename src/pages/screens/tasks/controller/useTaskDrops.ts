/*
 * Turns the end of a drag into store updates and analytics events. A drop either lands on a target
 * outside the groups, which edits the category or labels, or repositions tasks within the groups
 * through the grouper. Outside batch mode it concerns the dragged task, and in batch mode the
 * whole selection. A single move that needs a decision about recurrence is parked in state until
 * the user submits or cancels it, while a selection dropped on the someday group passes through
 * the confirmation callback instead. Updates are computed from the store as it is at the time of
 * writing, not as it was when the drag began.
 */
import { useState } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncContext } from '../../../data/store/SyncContext';
import type { TaskGroupsGrouper } from '../../../data/taskGroups/createTaskGroupsGrouper';
import { TaskDueDateGroup } from '../../../data/taskGroups/TaskDueDateGroup';
import { findTaskGroup, type TaskGroupCid, type TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { updateTasksInGroups } from '../../../data/taskGroups/updateTasksInGroups';
import type { ReccurrentTaskDueDateChangeType } from '../../../data/tasks/recurringTaskMove';
import { repositionTasks } from '../../../data/tasks/repositionTasks';
import type { RecordEdit } from '../../../data/updates/RecordEdit';
import type { SyncUpdates } from '../../../data/updates/SyncUpdates';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { OutsideTaskTarget, TaskDragEndEvent } from '../../../widgets/taskRow/taskDropTarget';
import type { BatchSelections } from './useBatchSelections';
import type { ConfirmSeriesEnd } from './useSeriesEndConfirmation';

interface Options {
  grouper: TaskGroupsGrouper;
  groups: TaskGroups;
  batch: BatchSelections;
  confirmSeriesEnd: ConfirmSeriesEnd;
}

/**
 * A single repositioning, kept as plain IDs and an index so that it can wait for the user without
 * holding on to an outdated task record.
 */
interface Move {
  readonly taskId: string;
  readonly sourceGroupCid: TaskGroupCid;
  readonly targetGroupCid: TaskGroupCid;
  readonly sourceIndexInTarget: number;
}

/** Applies drops to the store. Moving a recurring task to another day waits for the user's confirmation. */
export function useTaskDrops({
  grouper,
  groups,
  batch: { isBatchMode, batchSelections },
  confirmSeriesEnd,
}: Options) {
  const analytics = useAnalytics();
  const { read, update } = useSyncContext();
  // A move is waiting exactly while this isn't null, which is also what makes the modal visible.
  const [pending, setPending] = useState<Move | null>(null);

  /** Reads the tasks from the store, because a task may have changed during the drag. */
  const getOutsideUpdates = (taskIds: Iterable<string>, target: OutsideTaskTarget) => {
    const store = read();
    // A task that is gone or already has the label yields no edit and drops out. If a has the
    // label and b doesn't, dropping both on it gives one edit, for b.
    const ops = [...taskIds].flatMap((id) => getOutsideEdit(store.task.get(id), target) ?? []);
    return updateTasksInGroups({ ops, groups, now: Date.now(), store });
  };
  const trackOtherGroup = (taskId: string | undefined, cid: TaskGroupCid | undefined) => {
    if (grouper.filter === TaskGroupsFilter.CATEGORY) analytics?.track('changed_list_for_task_by_dragging');
    // Drops outside the groups pass no group ID, so they never count as a change of date.
    if (grouper.filter !== TaskGroupsFilter.TIME || cid === undefined) return;
    const index = groups.findIndex(([meta]) => meta.cid === cid);
    // A group without a dueDateGroup is reported by its index, for example "2" for the third
    // group.
    analytics?.track('changed_date_for_task_by_dragging', {
      ...(taskId && { extra_str1: taskId }),
      extra_str2: groups[index]?.[0].dueDateGroup ?? String(index),
    });
  };
  const writeMove = ({ taskId, sourceGroupCid, targetGroupCid }: Move, updates: SyncUpdates | undefined) => {
    if (updates) {
      analytics?.track('drag_dropped_task', { extra_str1: taskId });
      update(updates);
    }
    // Reordering within one group isn't reported as a change of list or date.
    if (sourceGroupCid !== targetGroupCid) trackOtherGroup(taskId, targetGroupCid);
  };

  const dropOne = ({ sourceTask, ...target }: TaskDragEndEvent) => {
    if (target.type !== 'TASK_REPOSITION') {
      const updates = getOutsideUpdates([sourceTask.id], target);
      if (updates) update(updates);
      return;
    }
    const move = { ...target, taskId: sourceTask.id };
    // One timestamp serves both the question and the write, so that midnight can't fall between
    // them and change the outcome.
    const now = Date.now();
    if (grouper.shouldConfirmRecurrentChangeBeforeRepositionTask(sourceTask, { ...move, now }))
      setPending(move);
    else writeMove(move, grouper.repositionTask(groups, { ...move, now, store: read() }).updates);
  };

  // This may run long after the drop, once a confirmation is given, so the store and the clock are
  // read here and not when the drop happens.
  const writeSelectionDrop = useStableCallback((event: TaskDragEndEvent) => {
    const isMove = event.type === 'TASK_REPOSITION';
    const updates = isMove
      ? repositionTasks({ ...event, batchSelections, grouper, groups, now: Date.now(), store: read() })
          .updates
      : getOutsideUpdates(batchSelections, event);
    // A drop that changes nothing is neither written nor tracked.
    if (!updates) return;
    analytics?.track('batch_drag_dropped_task', { extra_double1: batchSelections.size });
    for (const id of batchSelections) {
      analytics?.track('drag_dropped_task', { extra_str1: id, extra_str3: 'batch' });
    }
    // No single task stands for the selection, so the event goes out without a task ID.
    trackOtherGroup(undefined, isMove ? event.targetGroupCid : undefined);
    update(updates);
  });

  const dropSelection = (event: TaskDragEndEvent) => {
    const write = () => writeSelectionDrop(event);
    // Only the someday group asks first here. The write runs right away if the selection has no
    // recurring task, and not at all if the user declines.
    if (event.type === 'TASK_REPOSITION' && event.targetGroupCid === TaskDueDateGroup.SOMEDAY)
      void confirmSeriesEnd('someday', write);
    else write();
  };

  return {
    onTaskDragEnd: useStableCallback(isBatchMode ? dropSelection : dropOne),
    isRecurrentTaskDueDateChangeModalVisible: pending !== null,
    isRecurringTaskMovedToSomeday: pending?.targetGroupCid === TaskDueDateGroup.SOMEDAY,
    onRecurringTaskDueDateChangeCancel: useStableCallback(() => setPending(null)),
    onRecurringTaskDueDateSubmit: useStableCallback(
      (recurrentDueDateChangeType: ReccurrentTaskDueDateChangeType) => {
        // Closes the modal first. The constant "pending" still holds the move of this render, so
        // the lines below can use it.
        setPending(null);
        // The target group can disappear while the modal is open, and then the move is given up.
        if (!pending || !findTaskGroup(groups, pending.targetGroupCid)) return;
        const move = { ...pending, recurrentDueDateChangeType, now: Date.now(), store: read() };
        writeMove(pending, grouper.repositionRecurrentTask(groups, move).updates);
      },
    ),
  };
}

function getOutsideEdit(
  task: TaskRecord | undefined,
  target: OutsideTaskTarget,
): RecordEdit<'task'> | undefined {
  if (!task) return undefined;
  const { id, labels } = task;
  if (target.type === 'CATEGORY') return { id, key: 'categoryId', value: target.categoryId };
  // The edit replaces the whole list, so the existing labels are repeated: a task with "calls"
  // dropped on "errands" gets both.
  return labels.includes(target.labelId)
    ? undefined
    : { id, key: 'labels', value: [...labels, target.labelId] };
}
