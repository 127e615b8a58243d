/*
 * Builds the filter menu for all of the user's tasks by passing them to the shared entries.
 */
import { useSyncAllMyTasks } from '../../../data/tasks/useSyncAllMyTasks';
import {
  TasksFilterEntries,
  type TasksFilterProps,
  TasksToolBarMulticolumnTasksFilter,
} from './TasksToolBarMulticolumnTasksFilter';

export function TasksToolBarMulticolumnTasksAllMyTasksFilters({ theme }: TasksFilterProps) {
  return (
    <TasksToolBarMulticolumnTasksFilter theme={theme}>
      <Entries />
    </TasksToolBarMulticolumnTasksFilter>
  );
}

/**
 * Kept separate so that the subscription starts only when this is mounted.
 */
function Entries() {
  return <TasksFilterEntries tasks={useSyncAllMyTasks()} />;
}
