/*
 * Reads a board's filters from the query string, hides the entries whose records are gone, and
 * combines the rest with the board's custom fields.
 */
import { useAtomValue } from 'jotai';
import { customFieldSelectors } from '../customFields/customFieldSelectors';
import { emptyCardFilters } from './FilterState';
import { useCardFilterWithCustomFields } from './useCardFilterWithCustomFields';
import { useExistingFilters } from './useExistingFilters';
import { useFilterSearchParams } from './useFilterSearchParams';

/** Returns the board's filters, which are stored in the URL. */
export function useBoardFilter(boardId: string) {
  const [stored, setFilters] = useFilterSearchParams(emptyCardFilters);
  // `setFilters` still works on the stored filters, so a hidden entry stays in the URL until its
  // filter is overwritten or reset.
  const filters = useExistingFilters(stored, boardId);
  const { list: customFields } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  return useCardFilterWithCustomFields({ customFields, filters, setFilters });
}
