import { emptyCardFilters } from './FilterState';
import { useCardsFilterSearchParams } from './useCardsFilterSearchParams';
import { useFilterSearchParams } from './useFilterSearchParams';

/** The filters of the shown view of cards, which its address keeps. */
export function useMulticolumnCardsFilter() {
  const [filters, setFilters] = useFilterSearchParams(emptyCardFilters);
  return useCardsFilterSearchParams({ filters, setFilters });
}
