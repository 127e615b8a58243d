/*
 * Builds the filter menu for the tasks of the next seven days, passing them to the shared entries.
 */
import { useSyncTasksNextSevenDays } from '../../../data/tasks/useSyncTasksNextSevenDays';
import { useNow2 } from '../../../kit/hooks/useNow2';
import {
  TasksFilterEntries,
  type TasksFilterProps,
  TasksToolBarMulticolumnTasksFilter,
} from './TasksToolBarMulticolumnTasksFilter';

export function TasksToolBarMulticolumnTasksNext7DaysFilters({ theme }: TasksFilterProps) {
  return (
    <TasksToolBarMulticolumnTasksFilter theme={theme}>
      <Entries />
    </TasksToolBarMulticolumnTasksFilter>
  );
}

/**
 * The current time is read here too, so it is needed only while this is mounted.
 */
function Entries() {
  return <TasksFilterEntries tasks={useSyncTasksNextSevenDays({ now: useNow2() })} />;
}
