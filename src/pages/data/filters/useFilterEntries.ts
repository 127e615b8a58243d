import { useMemo } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { type DateFilterValue, fromDateFilterValue } from './DateFilterValue';

/** Returns a filter's entries as a list and as a set. Both keep their identity until the entries change. */
export function useFilterEntries(value: unknown): { list: readonly string[]; set: ReadonlySet<string> } {
  const text = Array.isArray(value) && value.length > 0 ? JSON.stringify(value) : '';
  return useMemo(() => {
    const list: readonly string[] = text ? JSON.parse(text) : EMPTY;
    return { list, set: new Set(list.filter(Boolean)) };
  }, [text]);
}

export function useDateFilter(value: unknown): DateFilterValue | null {
  const text = typeof value === 'string' ? value : '';
  return useMemo(() => fromDateFilterValue(text), [text]);
}

export function countActiveFilters(filters: object): number {
  return Object.values(filters).filter(
    (value) => (typeof value === 'string' || Array.isArray(value)) && value.length > 0,
  ).length;
}
