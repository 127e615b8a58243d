/*
 * Translates the task controller's result into component props. It is a plain function, not a
 * hook, and returns a new object on each call.
 */
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import type { TasksView } from './useTasksView';

/** The `TaskGroups` props that the single-column and multi-column layouts have in common. */
export function getTaskGroupsProps(tasksView: TasksView) {
  // With `LABEL`, the `TIME` filter makes category names visible and `CATEGORY` hides them; with
  // `ALL_TASKS` the filter makes no difference.
  const { groupsType, groupsFilter } = tasksView.view;
  return {
    activeGroups: tasksView.groups,
    now: tasksView.now,
    isBatchMode: tasksView.isBatchMode,
    isCategoryNameVisible:
      groupsType === TaskGroupsType.ALL_TASKS ||
      (groupsType === TaskGroupsType.LABEL && groupsFilter !== TaskGroupsFilter.CATEGORY),
    openedTaskId: tasksView.selectedTask?.id,
    onSelectTask: tasksView.selectTask,
    onStatusChange: tasksView.changeStatus,
    onDragEnd: tasksView.onTaskDragEnd,
  };
}
