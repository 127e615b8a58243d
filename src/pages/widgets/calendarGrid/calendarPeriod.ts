import {
  addDays,
  addMonths,
  addQuarters,
  addWeeks,
  endOfDay,
  endOfMonth,
  endOfQuarter,
  endOfWeek,
  startOfDay,
  startOfMonth,
  startOfQuarter,
  startOfWeek,
} from 'date-fns';
import { toWeekOptions } from '../../kit/pickers/date/toWeekOptions';

const PERIODS = ['month', 'quarter', 'week', 'two_weeks', 'day', 'agenda'] as const;

export type CalendarPeriod = (typeof PERIODS)[number];

/** Each view remembers its own period. */
export type CalendarViewMode = 'my_calendar' | 'board' | 'board_timeline';

/** The first moment of the first day and the last millisecond of the last day. */
export type DateRange = readonly [first: Date, last: Date];

const DEFAULT_PERIODS: Record<CalendarViewMode, CalendarPeriod> = {
  my_calendar: 'week',
  board: 'month',
  board_timeline: 'two_weeks',
};

/** Reads a stored period, which may be missing. */
export function toCalendarPeriod(stored: string, mode: CalendarViewMode): CalendarPeriod {
  return PERIODS.find((period) => period === stored) ?? DEFAULT_PERIODS[mode];
}

/** Returns the first moment of the period that contains `date`. */
export function getStartDate(
  period: CalendarPeriod,
  isoWeekStartDay: number,
  date: Date | number = Date.now(),
): Date {
  switch (period) {
    case 'month':
      return startOfMonth(date);
    case 'quarter':
      return startOfQuarter(date);
    case 'week':
    case 'two_weeks':
      return startOfWeek(date, toWeekOptions(isoWeekStartDay));
    case 'day':
    case 'agenda':
      return startOfDay(date);
  }
}

/** Returns the days that the view shows. Months and quarters are extended to whole weeks. */
export function getDateRange(period: CalendarPeriod, isoWeekStartDay: number, startDate: Date): DateRange {
  const week = toWeekOptions(isoWeekStartDay);
  switch (period) {
    case 'month':
      return [startOfWeek(startDate, week), endOfWeek(endOfMonth(startDate), week)];
    case 'quarter':
      return [startOfWeek(startOfQuarter(startDate), week), endOfWeek(endOfQuarter(startDate), week)];
    case 'two_weeks':
      return [startDate, endOfWeek(addWeeks(startDate, 1), week)];
    case 'week':
      return [startDate, endOfWeek(startDate, week)];
    case 'day':
    case 'agenda':
      return [startDate, endOfDay(startDate)];
  }
}

/** Moves the start date by the given number of periods. */
export function addPeriods(period: CalendarPeriod, startDate: Date, count: number): Date {
  switch (period) {
    case 'month':
      return addMonths(startDate, count);
    case 'quarter':
      return addQuarters(startDate, count);
    case 'week':
      return addWeeks(startDate, count);
    case 'two_weeks':
      return addWeeks(startDate, 2 * count);
    case 'day':
    case 'agenda':
      return addDays(startDate, count);
  }
}
