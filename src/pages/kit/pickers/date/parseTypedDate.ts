// biome-ignore lint/style/noRestrictedImports: parses dates
import moment from 'moment';
import { toLatinDigits } from '../../../../base/toLatinDigits';
import { hasMonthFirst } from './hasMonthFirst';

/** Month names are understood before and after the day, whatever the user's date format is. */
const NAMED_MONTHS = ['MMM D YYYY', 'D MMM YYYY'];
/** Words before a month or year that moment doesn't know, as in "5 de enero de 2027" and "5 בינואר". */
const CONNECTIVES = /\s(?:de\s+|ב-?(?=\p{L}))/gu;
const HAS_NAMED_MONTH = /\d\P{N}*(?:\p{L}{3}|[a-z])\P{N}*\d/iu;
/** A time, and a month without a day, as in "3/2027": moment would read that as March 20. */
const NO_DAY = /\d:\d|^(?:\d{1,2}[^\p{L}\d]+|\D+)\d{4}$/u;
const MAX_YEARS_TO_LEAP_DAY = 8;

interface TypedDateOptions {
  /** The moment formats to try, in order. */
  readonly patterns: readonly string[];
  readonly locale: string;
  /** In epoch milliseconds. */
  readonly now: number;
  /** Whether a date without a year is the next such day, and not the one in the current year. */
  readonly isUpcoming: boolean;
}

/** Returns null for a day that doesn't exist, such as February 30. */
function createDay(year: number, month: number, day: number): Date | null {
  const date = new Date(year, month, day);
  return date.getMonth() === month && date.getDate() === day ? date : null;
}

/** Completes a date of which the user has typed only the end. */
function completeDay(day: number, month: number | undefined, { now, isUpcoming }: TypedDateOptions) {
  const today = new Date(now);
  const [thisYear, thisMonth] = [today.getFullYear(), today.getMonth()];
  const getDay = (step: number) => {
    if (month !== undefined) return createDay(thisYear + step, month, day);
    const months = thisMonth + step;
    return createDay(thisYear + Math.floor(months / 12), months % 12, day);
  };
  if (!isUpcoming) return getDay(0);
  const earliest = new Date(now).setHours(0, 0, 0, 0);
  for (let step = 0; step <= MAX_YEARS_TO_LEAP_DAY; step++) {
    const date = getDay(step);
    if (date && date.getTime() >= earliest) return date;
  }
  return null;
}

function readPattern(text: string, pattern: string, options: TypedDateOptions) {
  // Moment also accepts two digits for the year, and would read "31.2.27" as 27 February 2031.
  if (pattern.startsWith('Y') && !/^\d{4}/.test(text)) return null;
  const { unusedInput, parsedDateParts } = moment(text, pattern, options.locale).parsingFlags();
  const rest = unusedInput.join('');
  const [year, month, day] = parsedDateParts as (number | undefined)[];
  // With digits left over, an impossible date such as "31.2.2026" could be read as 20 February 2031.
  if (/\d/.test(rest) || month === undefined || day === undefined) return null;
  if (year === undefined) return { date: completeDay(day, month, options), rest };
  return { date: year >= 1000 ? createDay(year, month, day) : null, rest };
}

/** Swaps the first two numbers if only the other order is possible, as with "12/31" where the day comes first. */
function correctOrder(text: string, { patterns: [pattern = ''] }: TypedDateOptions): string {
  const [, first = '', mark = '', second = '', rest = ''] =
    /^(\d\d?)([./ -]+)(\d\d?)(?!\d)(.*)$/.exec(text) ?? [];
  const order = hasMonthFirst(first, second);
  return order === undefined || order === pattern.startsWith('M') ? text : `${second}${mark}${first}${rest}`;
}

/** Parses a typed date leniently, for example "5.3", "5 march 26" or "5". Returns null if it is invalid. */
export function parseTypedDate(text: string, options: TypedDateOptions): Date | null {
  const typed = correctOrder(toLatinDigits(text.trim()).replace(CONNECTIVES, ' '), options);
  if (NO_DAY.test(typed)) return null;
  if (/^\d{1,2}$/.test(typed)) return completeDay(Number(typed), undefined, options);
  let best: { date: Date; letterCount: number } | null = null;
  // A pattern without names would skip an unknown one, and read "5 xyz 2027" as May 20.
  const patterns = HAS_NAMED_MONTH.test(typed)
    ? options.patterns.filter((pattern) => pattern.includes('MMM'))
    : options.patterns;
  for (const pattern of [...patterns, ...NAMED_MONTHS]) {
    const { date = null, rest = '' } = readPattern(typed, pattern, options) ?? {};
    const letterCount = rest.match(/\p{L}/gu)?.length ?? 0;
    // A pattern that skips the name of the month would read "5 march 12" as December 5.
    if (date && (!best || letterCount < best.letterCount)) best = { date, letterCount };
  }
  return best?.date ?? null;
}
