import { useLayoutEffect, useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { useMulticolumnTasksFilter } from '../../../data/filters/useMulticolumnTasksFilter';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { findCompletedSeries } from '../../../data/tasks/restoreRecurrentTask';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import { useCompletedCounter } from '../../../data/tasks/useCompletedCounter';
import { useSyncClearCompletedTasks } from '../../../data/tasks/useSyncClearCompletedTasks';
import { useAnnounceResults } from '../../../kit/hooks/useDelayedAnnouncement';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { announce } from '../../../kit/utils/announce';
import { useTaskRouter } from '../../../navigation/routes/useTaskRouter';
import { useChangeTaskStatus } from '../../../widgets/subTasks/useChangeTaskStatus';
import { useSyncTaskGroupsController } from '../controller/useSyncTaskGroupsController';

/** The part of a view that its toolbar shows. Most edits leave it unchanged, so the toolbar can be memoised. */
export interface TasksToolBarState {
  readonly view: TaskGroupsView;
  readonly isBatchMode: boolean;
  readonly hasCompletedTasks: boolean;
  readonly clearCompleted: () => void;
  readonly startBatchMode: () => void;
}

export type TasksView = ReturnType<typeof useTasksView>;

/** Connects the task controller to the URL, which holds the filters and the opened task. */
export function useTasksView(view: TaskGroupsView) {
  const { readonlyFilterState } = useMulticolumnTasksFilter();
  const controller = useSyncTaskGroupsController({ ...view, readonlyFilterState });
  const { groups, isBatchMode, setIsBatch, onBatchSelectToggle } = controller;
  const { selectedTaskId, selectTask: openTask, deselectTask } = useTaskRouter();
  const task = useSyncQueryModelById('task', selectedTaskId);
  const changeStatus = useChangeTaskStatus((id, status, { read }) => {
    const tasks = read().task;
    const opened = status === TaskStatus.UNCHECKED && id === selectedTaskId ? tasks.get(id) : undefined;
    const series = opened && findCompletedSeries(opened, tasks.values());
    controller.onTaskStatusChange(id, status);
    // The opened copy is deleted, because the repeating task has moved back to its occurrence.
    if (series) openTask(series.id);
  });
  // A task with two labels is in the groups of both.
  const countTasks = () => new Set(groups.flatMap(([, tasks]) => tasks)).size;
  useAnnounceResults(readonlyFilterState.meta.isFilterActive ? countTasks : null, readonlyFilterState);
  const { formatMessage } = useI18n();
  const clearCompletedTasks = useSyncClearCompletedTasks();
  const { incrementCounter } = useCompletedCounter();

  // biome-ignore lint/correctness/useExhaustiveDependencies: opening another task ends batch mode.
  useLayoutEffect(() => setIsBatch(false), [selectedTaskId, setIsBatch]);

  // Checked tasks are sorted last, so only the last task of each group needs to be inspected.
  const hasCompletedTasks = useMemo(
    () => groups.some(([, tasks]) => tasks.at(-1)?.status === TaskStatus.CHECKED),
    [groups],
  );

  /** Archives the view's checked tasks, including those hidden by filters. */
  const clearCompleted = useStableCallback(() => {
    const { updatesCount } = clearCompletedTasks(controller.view);
    if (updatesCount === 0) return;
    incrementCounter(updatesCount);
    announce(formatMessage('_.announcements.cleared', { count: updatesCount }));
  });
  const toolbarState = useMemo(
    (): TasksToolBarState => ({
      view: controller.view,
      isBatchMode,
      hasCompletedTasks,
      clearCompleted,
      startBatchMode: () => setIsBatch(true),
    }),
    [controller.view, isBatchMode, hasCompletedTasks, clearCompleted, setIsBatch],
  );

  return {
    ...controller,
    isFilterActive: readonlyFilterState.meta.isFilterActive,
    selectedTask: task && isTaskVisibleInGroup(task) ? task : null,
    /** Handles a click on a task: opens the task, or toggles its selection in batch mode. */
    selectTask: useStableCallback((taskId: string) => {
      if (isBatchMode) onBatchSelectToggle(taskId);
      else if (taskId !== selectedTaskId) openTask(taskId);
    }),
    openTask,
    deselectTask,
    /** Asks for confirmation before checking a task that has unchecked sub-tasks. */
    changeStatus,
    clearCompleted,
    toolbarState,
  };
}
