import { isSameDay } from 'date-fns';
import { memoize } from 'es-toolkit';

const OPTIONS = {
  weekday: { weekday: 'short' },
  day: { day: 'numeric' },
  month: { month: 'long', year: 'numeric' },
  full: { dateStyle: 'full' },
  spoken: { weekday: 'long', day: 'numeric', month: 'long' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/**
 * Creating a format takes longer than using it a hundred times. It would keep the time zone in which it was created, and
 * show other days after the user has travelled. So all of them use UTC, and get local days as days in UTC.
 */
const getFormat = memoize((key: string) => {
  const [locale, name] = key.split(' ') as [string, keyof typeof OPTIONS];
  return new Intl.DateTimeFormat(locale, { ...OPTIONS[name], timeZone: 'UTC' });
});

function toUtcDay(time: number): number {
  const date = new Date(time);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());
}

/** Returns the short weekday, the day of the month, the month with its year or the date of a day with its weekday. */
export function formatCalendarDay(locale: string, name: keyof typeof OPTIONS, day: number): string {
  return getFormat(`${locale} ${name}`).format(toUtcDay(day));
}

/** Returns the days from the first to the last one, with their weekdays. */
export function formatCalendarDays(locale: string, first: number, last: number): string {
  // A range takes forty times as long as a day, and a calendar describes hundreds of items.
  if (last <= first || isSameDay(first, last)) return formatCalendarDay(locale, 'spoken', first);
  return getFormat(`${locale} spoken`).formatRange(toUtcDay(first), toUtcDay(last));
}
