import { useMemo } from 'react';
import type { ReadonlyCardFilterState } from './FilterState';
import { useCardsFilterSearchParams } from './useCardsFilterSearchParams';
import { useCustomFieldFilters } from './useCustomFieldFilters';

/**
 * Combines the standard card filters with the custom field filters. The caller decides where they are stored.
 */
export function useCardFilterWithCustomFields(options: Parameters<typeof useCustomFieldFilters>[0]) {
  const { readonlyFilterState: state, ...filter } = useCardsFilterSearchParams(options);
  const [customFields] = useCustomFieldFilters(options);
  const readonlyFilterState = useMemo(
    (): ReadonlyCardFilterState => ({ ...state, payload: { ...state.payload, customFields } }),
    [state, customFields],
  );
  return { ...filter, readonlyFilterState, filters: options.filters, setFilters: options.setFilters };
}
