import { emptyCardFilters } from './FilterState';
import { useCardsFilterSearchParams } from './useCardsFilterSearchParams';
import { useExistingFilters } from './useExistingFilters';
import { useFilterSearchParams } from './useFilterSearchParams';

/** Returns the current view's card filters, which are stored in the URL. */
export function useMulticolumnCardsFilter() {
  const [stored, setFilters] = useFilterSearchParams(emptyCardFilters);
  const filters = useExistingFilters(stored);
  return useCardsFilterSearchParams({ filters, setFilters });
}
