import { emptyTaskFilters } from './FilterState';
import { useExistingFilters } from './useExistingFilters';
import { useFilterSearchParams } from './useFilterSearchParams';
import { useTasksFilterSearchParams } from './useTasksFilterSearchParams';

/** Returns the current view's task filters, which are stored in the URL. */
export function useMulticolumnTasksFilter() {
  const [stored, setFilters] = useFilterSearchParams(emptyTaskFilters);
  const filters = useExistingFilters(stored);
  return useTasksFilterSearchParams({ filters, setFilters });
}
