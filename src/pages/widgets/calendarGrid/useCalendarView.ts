import { isWithinInterval } from 'date-fns';
import { useMemo, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import {
  useUserSessionStorage,
  useUserSessionStorageValue,
} from '../../data/settings/useUserSessionStorageValue';

import {
  addPeriods,
  type CalendarPeriod,
  type CalendarViewMode,
  type DateRange,
  getDateRange,
  getStartDate,
  toCalendarPeriod,
} from './calendarPeriod';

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

/** The days that a calendar shows. The period is stored for each mode, the start date is not. */
export function useCalendarView({ mode, initialDate }: CalendarViewOptions): CalendarView {
  const key = `myCalendar/timePeriodState/${mode}`;
  const { userSessionStorage } = useUserSessionStorage();
  const period = toCalendarPeriod(
    useUserSessionStorageValue(key, (storage) => storage.getString(key, '')),
    mode,
  );
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  // Any day of the shown period: the start follows when the period or the first day of the week changes.
  const [day, setDay] = useState<Date | number>(() => initialDate ?? Date.now());
  const startDate = useMemo(() => getStartDate(period, isoWeekStartDay, day), [period, isoWeekStartDay, day]);
  const dateRange = useMemo(
    () => getDateRange(period, isoWeekStartDay, startDate),
    [period, isoWeekStartDay, startDate],
  );

  const storePeriod = (next: CalendarPeriod) => {
    userSessionStorage.setString(key, next);
    userSessionStorage.flush();
  };
  const show = (next: Date) => {
    setDay(next);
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
      setDay(isWithinInterval(now, { start, end }) ? now : startDate);
      storePeriod(next);
    },
    navigateToDate: (date) => show(getStartDate(period, isoWeekStartDay, date)),
    navigateToDay(date) {
      setDay(date);
      storePeriod('day');
    },
    back: () => show(addPeriods(period, startDate, -1)),
    forward: () => show(addPeriods(period, startDate, 1)),
  };
}
