/*
 * Converts stored card filters to the parsed form that menus and card matching work with, and
 * converts a menu's input back. The parsed lists, sets and date change identity only with their
 * content, which keeps the memoized objects built from them stable across renders. Edits of a
 * single filter reach `setFilters` as updater functions, so they build on what is stored at that
 * moment instead of on the last render.
 */
import { useMemo } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { type DateFilterValue, toDateFilterValue } from './DateFilterValue';
import {
  type CardFilters,
  emptyCardFilters,
  FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
  FILTER_UNTAGGED_SEARCH_PARAM_NAME,
  type ReadonlyCardFilterState,
  type SetFilters,
} from './FilterState';
import { countActiveFilters, useDateFilter, useFilterEntries } from './useFilterEntries';

export interface CardFilterValues {
  readonly dueDate: DateFilterValue | null;
  readonly assignees: readonly string[];
  readonly sections: readonly string[];
  readonly tags: readonly string[];
  readonly chat: readonly string[];
  readonly done: readonly string[];
}

/**
 * A union with one member per filter, which ties each name to its own value type: `dueDate` can't
 * be paired with a list of tags.
 */
export type CardFilterChange = {
  [Name in keyof CardFilterValues]: { readonly type: Name; readonly value: CardFilterValues[Name] };
}[keyof CardFilterValues];

interface Options {
  filters: CardFilters;
  setFilters: SetFilters<CardFilters>;
}

/**
 * Parses a view's stored filters into `values` and setters for the filter menus, and into
 * `readonlyFilterState` for `createCardFilter`.
 */
export function useCardsFilterSearchParams({ filters, setFilters }: Options) {
  const dueDate = useDateFilter(filters.dueDate);
  const { list: assignees, set: assigneesMap } = useFilterEntries(filters.assignees);
  const { list: sections, set: sectionsMap } = useFilterEntries(filters.sections);
  const { list: tags, set: tagsMap } = useFilterEntries(filters.tags);
  const { list: chat } = useFilterEntries(filters.chat);
  const { list: done } = useFilterEntries(filters.done);
  // Counts filters, not chosen options, and includes custom fields because they sit in the same
  // object. Two tags plus one custom field filter give 2.
  const activeFiltersCount = countActiveFilters(filters);
  const isFilterActive = activeFiltersCount > 0;

  const readonlyFilterState = useMemo(
    (): ReadonlyCardFilterState => ({
      payload: { assignees: assigneesMap, sections: sectionsMap, tags: tagsMap, chat, done, dueDate },
      meta: {
        isFilterActive,
        unassignedParamValueName: FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
        untaggedParamValueName: FILTER_UNTAGGED_SEARCH_PARAM_NAME,
      },
    }),
    [assigneesMap, sectionsMap, tagsMap, chat, done, dueDate, isFilterActive],
  );
  const values = useMemo(
    (): CardFilterValues => ({ dueDate, assignees, sections, tags, chat, done }),
    [dueDate, assignees, sections, tags, chat, done],
  );
  // Passes a value instead of an updater, so nothing of the current filters is merged in.
  const reset = useStableCallback(() => setFilters(emptyCardFilters));
  const onChange = useStableCallback((change: CardFilterChange) => {
    // The date is converted to its stored form here, while the lists are stored as they are.
    const value = change.type === 'dueDate' ? toDateFilterValue(change.value) : change.value;
    setFilters((current) => ({ ...current, [change.type]: value }));
  });
  const toggleAssignee = useStableCallback((id: string) =>
    setFilters((current) => {
      const chosen = current.assignees ?? [];
      // The lengths differ only if the ID was chosen. With `['ann', 'bob']`, toggling `bob` gives
      // `['ann']`, and toggling `bob` again appends it.
      const others = chosen.filter((other) => other !== id);
      return { ...current, assignees: others.length < chosen.length ? others : [...chosen, id] };
    }),
  );
  return {
    activeFiltersCount,
    readonlyFilterState,
    reset,
    assigneesMap,
    sectionsMap,
    toggleAssignee,
    values,
    onChange,
  };
}
