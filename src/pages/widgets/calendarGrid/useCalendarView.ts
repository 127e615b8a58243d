import { isSameDay, isWithinInterval, setHours, startOfDay } from 'date-fns';
import { atom, useAtom, useAtomValue } from 'jotai';
import { atomWithStorage } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { systemTimeZoneState } from '../../data/calendar/records/systemTimeZoneState';
import {
  addPeriods,
  type CalendarPeriod,
  type CalendarViewMode,
  type DateRange,
  getDateRange,
  getStartDate,
  toCalendarPeriod,
} from './calendarPeriod';

/** The period that a view showed last on this computer. */
export const myCalendarTimePeriodState = atomFamily((mode: CalendarViewMode) => {
  const stored = atomWithStorage(`myCalendar/timePeriodState/${mode}`, '', undefined, { getOnInit: true });
  return atom(
    (get) => toCalendarPeriod(get(stored), mode),
    (_get, set, period: CalendarPeriod) => set(stored, period),
  );
});

interface CalendarViewOptions {
  mode: CalendarViewMode;
  /** The view opens at the period that contains this date, which is now by default. */
  initialDate?: Date | number | undefined;
}

export interface CalendarView {
  isoWeekStartDay: number;
  startDate: Date;
  dateRange: DateRange;
  period: CalendarPeriod;
  /** Keeps today in view if it is shown, and otherwise the current start date. */
  changePeriod: (period: CalendarPeriod) => void;
  /** Shows the period that contains the date. Like `back` and `forward`, it returns the new start date. */
  navigateToDate: (date: Date | number) => Date;
  /** Switches to the period "day". */
  navigateToDay: (date: Date | number) => void;
  back: () => Date;
  forward: () => Date;
}

/** Unlike midnight, noon is on the same day after a flight to the west. */
const toNoon = (date: Date | number) => setHours(date, 12);

/** The days that a calendar shows. The period is stored for each mode, the start date is not. */
export function useCalendarView({ mode, initialDate }: CalendarViewOptions): CalendarView {
  const [period, setPeriod] = useAtom(myCalendarTimePeriodState(mode));
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  // Any day of the shown period: the start follows when the period or the first day of the week changes.
  const [day, setDay] = useState<Date | number>(() => toNoon(initialDate ?? Date.now()));
  const timeZone = useAtomValue(systemTimeZoneState);
  // biome-ignore lint/correctness/useExhaustiveDependencies: days begin at other moments in another time zone.
  const startDate = useMemo(
    () => getStartDate(period, isoWeekStartDay, day),
    [period, isoWeekStartDay, day, timeZone],
  );
  const dateRange = useMemo(
    () => getDateRange(period, isoWeekStartDay, startDate),
    [period, isoWeekStartDay, startDate],
  );

  const show = (next: Date) => {
    setDay(toNoon(next));
    return next;
  };
  return {
    isoWeekStartDay,
    startDate,
    dateRange,
    period,
    changePeriod(next) {
      const [start, end] = dateRange;
      const now = Date.now();
      setDay(toNoon(isWithinInterval(now, { start, end }) ? now : startDate));
      setPeriod(next);
    },
    navigateToDate: (date) => show(getStartDate(period, isoWeekStartDay, date)),
    navigateToDay(date) {
      setDay(toNoon(date));
      setPeriod('day');
    },
    back: () => show(addPeriods(period, startDate, -1)),
    forward: () => show(addPeriods(period, startDate, 1)),
  };
}

/**
 * Moves on with the day if the shown period is the one with today. Otherwise a calendar that was left open overnight
 * would show yesterday, or last week. Any other period stays.
 */
export function useFollowToday(view: CalendarView, now: number): void {
  const { period, isoWeekStartDay, startDate, navigateToDate } = view;
  const today = startOfDay(now).getTime();
  const lastDay = useRef(toNoon(now));
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when a new day has begun.
  useEffect(() => {
    const last = lastDay.current;
    lastDay.current = toNoon(today);
    if (isSameDay(last, today)) return;
    const isTodaysPeriod = getStartDate(period, isoWeekStartDay, last).getTime() === startDate.getTime();
    if (isTodaysPeriod) navigateToDate(today);
  }, [today]);
}
