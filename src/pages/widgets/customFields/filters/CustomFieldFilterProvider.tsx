import { useAtomValue, useSetAtom } from 'jotai';
import { createContext, type ReactNode, useContext, useLayoutEffect, useMemo } from 'react';
import { type CardFilters, emptyCardFilters, type SetFilters } from '../../../data/filters/FilterState';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { customFieldFilterIdsAtom, customFieldFilterToggleAtom } from './customFieldFilterAtoms';

const BUILTIN_FILTER_KEYS: readonly string[] = Object.keys(emptyCardFilters);

interface CustomFieldFilterState {
  readonly filters: CardFilters;
  readonly setFilters: SetFilters<CardFilters>;
}

const CustomFieldFilterContext = createContext<CustomFieldFilterState | null>(null);

export function useCustomFieldFilterContext(): CustomFieldFilterState {
  const state = useContext(CustomFieldFilterContext);
  if (!state) throw new Error('There is no CustomFieldFilterProvider above this component');
  return state;
}

interface CustomFieldFilterProviderProps extends CustomFieldFilterState {
  children: ReactNode;
}

/**
 * Gives the filter pills access to the filters of a board or a custom view. Mount it again for each of them,
 * because it starts with the pills of the stored conditions.
 */
export function CustomFieldFilterProvider({ filters, setFilters, children }: CustomFieldFilterProviderProps) {
  const setIds = useSetAtom(customFieldFilterIdsAtom);
  const filteredIds = Object.keys(filters)
    .filter((key) => !BUILTIN_FILTER_KEYS.includes(key) && filters[key]?.length)
    .join();
  useLayoutEffect(() => setIds([]), [setIds]);
  // A condition without a pill would hide cards for no visible reason.
  useLayoutEffect(() => {
    const ids = filteredIds ? filteredIds.split(',') : [];
    setIds((shown) => [...shown, ...ids.filter((id) => !shown.includes(id))]);
  }, [filteredIds, setIds]);
  const state = useMemo(() => ({ filters, setFilters }), [filters, setFilters]);
  return <CustomFieldFilterContext value={state}>{children}</CustomFieldFilterContext>;
}

/** Returns a function that removes a field's pill and its condition. */
export function useRemoveCustomFieldFilter(): (id: string) => void {
  const { setFilters } = useCustomFieldFilterContext();
  const setIds = useSetAtom(customFieldFilterIdsAtom);
  return useStableCallback((id) => {
    setFilters((current) => ({ ...current, [id]: undefined }));
    setIds((ids) => ids.filter((other) => other !== id));
  });
}

/** Returns a function that shows a field's pill, or removes it together with its condition. */
export function useToggleCustomFieldFilter(): (id: string) => void {
  const ids = useAtomValue(customFieldFilterIdsAtom);
  const toggle = useSetAtom(customFieldFilterToggleAtom);
  const remove = useRemoveCustomFieldFilter();
  return useStableCallback((id) => (ids.includes(id) ? remove(id) : toggle(id)));
}
