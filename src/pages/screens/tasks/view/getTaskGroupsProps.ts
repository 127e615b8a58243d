import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import type { TasksView } from './useTasksView';

/** What the groups of a view are told, whether they stand in one column or in several. */
export function getTaskGroupsProps(tasksView: TasksView) {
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
