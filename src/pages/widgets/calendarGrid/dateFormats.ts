import { memoize } from 'es-toolkit';

const OPTIONS = {
  weekday: { weekday: 'short' },
  day: { day: 'numeric' },
  month: { month: 'long', year: 'numeric' },
  full: { dateStyle: 'full' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/** Creating a format takes longer than using it a hundred times. */
const getFormat = memoize((key: string) => {
  const [locale, name] = key.split(' ') as [string, keyof typeof OPTIONS];
  return new Intl.DateTimeFormat(locale, OPTIONS[name]);
});

/** Returns the short weekday, the day of the month, the month with its year or the full date of a day. */
export function formatCalendarDay(locale: string, name: keyof typeof OPTIONS, day: number): string {
  return getFormat(`${locale} ${name}`).format(day);
}
