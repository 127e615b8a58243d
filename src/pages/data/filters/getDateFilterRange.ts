import {
  addMonths,
  addWeeks,
  endOfDay,
  endOfMonth,
  endOfWeek,
  startOfDay,
  startOfMonth,
  startOfWeek,
} from 'date-fns';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import type { FilterPreset } from '../../../model/config/FILTER_PRESETS';
import type { DateFilterValue } from './DateFilterValue';

export type TimeRange = readonly [from: number, to: number];

/**
 * Returns the first and last millisecond of a preset. Weeks start on Sunday regardless of the user's setting.
 */
export function calculateDaysRangeByPreset(preset: Exclude<FilterPreset, 'noDate'>, now: number): TimeRange {
  const week = (date: Date): TimeRange => [startOfWeek(date).getTime(), endOfWeek(date).getTime()];
  const month = (date: Date): TimeRange => [startOfMonth(date).getTime(), endOfMonth(date).getTime()];
  switch (preset) {
    case 'overdue':
      return [0, now];
    case 'today':
      return [startOfDay(now).getTime(), endOfDay(now).getTime()];
    case 'lastWeek':
      return week(addWeeks(now, -1));
    case 'thisWeek':
      return week(new Date(now));
    case 'nextWeek':
      return week(addWeeks(now, 1));
    case 'thisMonth':
      return month(new Date(now));
    case 'nextMonth':
      return month(addMonths(now, 1));
  }
}

/** Returns null for the "no date" preset. A custom range ends at the start of its last day. */
export function getDateFilterRange(value: DateFilterValue, now: number): TimeRange | null {
  if (value.type === 'range') {
    return [cardDueDateFromString(value.start).date, cardDueDateFromString(value.end).date];
  }
  return value.value === 'noDate' ? null : calculateDaysRangeByPreset(value.value, now);
}
