import { emptyTaskFilters } from './FilterState';
import { useFilterSearchParams } from './useFilterSearchParams';
import { useTasksFilterSearchParams } from './useTasksFilterSearchParams';

/** The filters of the shown view of tasks, which its address keeps. */
export function useMulticolumnTasksFilter() {
  const [filters, setFilters] = useFilterSearchParams(emptyTaskFilters);
  return useTasksFilterSearchParams({ filters, setFilters });
}
