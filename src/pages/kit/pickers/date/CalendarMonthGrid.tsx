import { differenceInCalendarDays, endOfMonth, endOfWeek, isSameMonth, startOfWeek } from 'date-fns';
import type { ReactNode } from 'react';
import { type CalendarDay, createCalendarDays } from './CalendarDay';
import { CalendarWeeks } from './CalendarWeeks';
import { toWeekOptions } from './toWeekOptions';

export interface CalendarMonthGridProps {
  year: number;
  /** 0 to 11. */
  month: number;
  isoWeekStartDay: number;
  renderDay: (day: CalendarDay) => ReactNode;
  rowDensity?: 'none' | 'comfortable' | undefined;
  'aria-label'?: string | undefined;
  theme?: 'default' | 'filter' | undefined;
}

/** A grid of the full weeks that cover a month. */
export function CalendarMonthGrid({
  year,
  month,
  isoWeekStartDay,
  renderDay,
  rowDensity,
  theme,
  'aria-label': label,
}: CalendarMonthGridProps) {
  const firstOfMonth = new Date(year, month, 1);
  const firstDay = startOfWeek(firstOfMonth, toWeekOptions(isoWeekStartDay));
  const lastDay = endOfWeek(endOfMonth(firstOfMonth), toWeekOptions(isoWeekStartDay));
  const days = createCalendarDays(firstDay, differenceInCalendarDays(lastDay, firstDay) + 1, (day) =>
    isSameMonth(day, firstOfMonth),
  );
  return (
    <CalendarWeeks
      className="CalendarMonthGrid"
      days={days}
      renderDay={renderDay}
      rowDensity={rowDensity}
      theme={theme}
      aria-label={label}
    />
  );
}
