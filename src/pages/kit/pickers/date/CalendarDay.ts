import { addDays, getISODay } from 'date-fns';

/** A cell of a calendar grid. Months are zero-based, as in all the pickers. */
export interface CalendarDay {
  /** The cell's position in the grid. */
  index: number;
  key: number;
  year: number;
  month: number;
  date: number;
  /** 1 (Monday) to 7 (Sunday). */
  isoWeekday: number;
  /** False for the days of adjacent months that fill the first and last week. */
  isCurrentMonth: boolean;
}

export function createCalendarDays(
  firstDay: Date,
  count: number,
  isCurrentMonth: (day: Date) => boolean,
): CalendarDay[] {
  return Array.from({ length: count }, (_, index) => {
    const day = addDays(firstDay, index);
    const [year, month, date] = [day.getFullYear(), day.getMonth(), day.getDate()];
    return {
      index,
      key: date + month * 100 + year * 10000,
      year,
      month,
      date,
      isoWeekday: getISODay(day),
      isCurrentMonth: isCurrentMonth(day),
    };
  });
}
