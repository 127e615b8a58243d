/*
 * Fills the shared filter with the tasks of the next seven days, reckoned from the time that
 * `useNow2` gives.
 */
import { useSyncTasksNextSevenDays } from '../../data/hooks/useSyncTasksNextSevenDays';
import { useNow2 } from '../../kit/hooks/useNow2';
import {
  type TasksFilterProps,
  TasksToolBarMulticolumnTasksFilter,
} from './TasksToolBarMulticolumnTasksFilter';

export function TasksToolBarMulticolumnTasksNext7DaysFilters({ theme }: TasksFilterProps) {
  const tasks = useSyncTasksNextSevenDays({ now: useNow2() });
  return <TasksToolBarMulticolumnTasksFilter theme={theme} tasks={tasks} />;
}
