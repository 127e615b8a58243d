/*
 * Fills the shared filter with the tasks from `useSyncAllMyTasks` and passes the theme on.
 */
import { useSyncAllMyTasks } from '../../data/hooks/useSyncAllMyTasks';
import {
  type TasksFilterProps,
  TasksToolBarMulticolumnTasksFilter,
} from './TasksToolBarMulticolumnTasksFilter';

export function TasksToolBarMulticolumnTasksAllMyTasksFilters({ theme }: TasksFilterProps) {
  return <TasksToolBarMulticolumnTasksFilter theme={theme} tasks={useSyncAllMyTasks()} />;
}
