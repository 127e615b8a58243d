import { emptyCardFilters } from './FilterState';
import { useCardsFilterSearchParams } from './useCardsFilterSearchParams';
import { useFilterSearchParams } from './useFilterSearchParams';

/** Returns the current view's card filters, which are stored in the URL. */
export function useMulticolumnCardsFilter() {
  const [filters, setFilters] = useFilterSearchParams(emptyCardFilters);
  return useCardsFilterSearchParams({ filters, setFilters });
}
