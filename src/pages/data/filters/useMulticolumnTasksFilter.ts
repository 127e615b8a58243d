import { emptyTaskFilters } from './FilterState';
import { useFilterSearchParams } from './useFilterSearchParams';
import { useTasksFilterSearchParams } from './useTasksFilterSearchParams';

/** Returns the current view's task filters, which are stored in the URL. */
export function useMulticolumnTasksFilter() {
  const [filters, setFilters] = useFilterSearchParams(emptyTaskFilters);
  return useTasksFilterSearchParams({ filters, setFilters });
}
