import type { ReactNode } from 'react';
import { type CalendarDay, createCalendarDays } from './CalendarDay';
import { CalendarWeeks } from './CalendarWeeks';

export interface CalendarWeekGridProps {
  year: number;
  /** 0 to 11. */
  month: number;
  /** The day of the month on which the week starts. */
  date: number;
  renderDay: (day: CalendarDay) => ReactNode;
  rowDensity?: 'none' | 'comfortable' | undefined;
  'aria-label'?: string | undefined;
}

export function CalendarWeekGrid({
  year,
  month,
  date,
  renderDay,
  rowDensity,
  'aria-label': label,
}: CalendarWeekGridProps) {
  const days = createCalendarDays(new Date(year, month, date), 7, () => true);
  return (
    <CalendarWeeks
      className="CalendarWeekGrid"
      days={days}
      renderDay={renderDay}
      rowDensity={rowDensity}
      aria-label={label}
    />
  );
}
