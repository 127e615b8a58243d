/*
 * Does for task filters what `useCardsFilterSearchParams` does for cards, with categories and
 * labels in place of assignees, sections and tags. Stored values are parsed into lists and sets
 * with a stable identity, and from these come one object for the menus and one for matching. Menu
 * changes are written through `setFilters`, and the new values arrive with the next render.
 */
import { useMemo } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { type DateFilterValue, toDateFilterValue } from './DateFilterValue';
import {
  emptyTaskFilters,
  FILTER_UNLABELED_SEARCH_PARAM_NAME,
  type ReadonlyTaskFilterState,
  type SetFilters,
  type TaskFilters,
} from './FilterState';
import { countActiveFilters, useDateFilter, useFilterEntries } from './useFilterEntries';

export interface TaskFilterValues {
  readonly dueDate: DateFilterValue | null;
  readonly categories: readonly string[];
  readonly labels: readonly string[];
  readonly done: readonly string[];
}

/**
 * Checking `type` narrows `value`, which is how `onChange` knows that it has a date to convert.
 */
export type TaskFilterChange = {
  [Name in keyof TaskFilterValues]: { readonly type: Name; readonly value: TaskFilterValues[Name] };
}[keyof TaskFilterValues];

interface Options {
  filters: TaskFilters;
  setFilters: SetFilters<TaskFilters>;
}

/**
 * Parses a view's stored filters into `values` and setters for the filter menus, and into
 * `readonlyFilterState` for `createTaskFilter`.
 */
export function useTasksFilterSearchParams({ filters, setFilters }: Options) {
  const dueDate = useDateFilter(filters.dueDate);
  const { list: categories, set: categoriesMap } = useFilterEntries(filters.categories);
  const { list: labels, set: labelsMap } = useFilterEntries(filters.labels);
  const { list: done } = useFilterEntries(filters.done);
  // Several options of one filter count once: `dueDate: 'today'` with two labels gives 2, and an
  // empty list adds nothing.
  const activeFiltersCount = countActiveFilters(filters);
  const isFilterActive = activeFiltersCount > 0;

  // Categories and labels are passed as sets for lookups by ID, while `done` stays a list, the
  // form that `matchesDoneFilter` takes.
  const readonlyFilterState = useMemo(
    (): ReadonlyTaskFilterState => ({
      payload: { dueDate, categories: categoriesMap, labels: labelsMap, done },
      meta: { isFilterActive, unlabeledParamValueName: FILTER_UNLABELED_SEARCH_PARAM_NAME },
    }),
    [dueDate, categoriesMap, labelsMap, done, isFilterActive],
  );
  const values = useMemo(
    (): TaskFilterValues => ({ dueDate, categories, labels, done }),
    [dueDate, categories, labels, done],
  );
  const reset = useStableCallback(() => setFilters(emptyTaskFilters));
  const onChange = useStableCallback((change: TaskFilterChange) => {
    const value = change.type === 'dueDate' ? toDateFilterValue(change.value) : change.value;
    // Spreading the current filters keeps the others, so changing `labels` leaves a chosen
    // `dueDate` in place.
    setFilters((current) => ({ ...current, [change.type]: value }));
  });
  return { activeFiltersCount, readonlyFilterState, reset, categoriesMap, labelsMap, values, onChange };
}
