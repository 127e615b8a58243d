import { TZDate } from '@date-fns/tz';
import {
  add,
  addDays,
  addMonths,
  addWeeks,
  getDaysInMonth,
  getISODay,
  startOfDay,
  startOfISOWeek,
  startOfMinute,
  startOfMonth,
  startOfYear,
} from 'date-fns';

export interface DateContext {
  /** The current time in the user's time zone. */
  readonly now: TZDate;
  /** Whether 3/4 means March 4 rather than April 3. */
  readonly isMonthFirst: boolean;
}

export interface Day {
  readonly date: TZDate;
  readonly grain: 'minute' | 'hour' | 'day' | 'week' | 'month' | 'year';
  /** Whether the phrase counts as a day only next to a time, as with the ambiguous "sun" and "sat". */
  readonly needsTime?: boolean;
  /** Whether the phrase names a weekday, or a day of the calendar such as March 20. */
  readonly kind?: 'weekday' | 'date';
  /** Whether the phrase counts as a day only next to the weekday of that day, as with the number in "Friday 20". */
  readonly needsWeekday?: boolean;
  /** Whether the phrase is a weekday and a number, as in "Friday 20". The numbers in "Friday 14-22" are hours. */
  readonly hasPlainNumber?: boolean;
  /** Whether the phrase leaves the month open, as with "30th". */
  readonly isOfAnyMonth?: boolean;
  /** Set for a time that is some weeks away. A weekday next to it is that many weeks later. */
  readonly weeks?: number;
  /** Set for weekday names. Today's weekday means next week if the given time has already passed. */
  readonly isWeekly?: boolean;
  /** The same day of the next month, if the first one is today. */
  readonly next?: TZDate | undefined;
  /** Whether the phrase is a bare holiday, as in "NYE party", which counts as a day only with an hour. */
  readonly isHoliday?: boolean;
  /** Set for a day of the calendar without a year. */
  readonly isYearly?: boolean;
}

export const UNITS = ['minute', 'hour', 'day', 'week', 'month', 'year'] as const;
export type Unit = (typeof UNITS)[number];

export const wholeDay = (date: TZDate): Day => ({ date: startOfDay(date), grain: 'day' });

/** Returns the day that is some days after Easter Sunday. */
export function getEaster(year: number, days: number): Date {
  const century = Math.floor(year / 100);
  const epact =
    (19 * (year % 19) + century - Math.floor(century / 4) - Math.floor((8 * century + 13) / 25) + 15) % 30;
  const moon = epact - (epact > 28 || (epact === 28 && year % 19 > 10) ? 1 : 0);
  const weekday = (year + Math.floor(year / 4) + moon + 2 - century + Math.floor(century / 4)) % 7;
  return new Date(year, 2, 28 + moon - weekday + days);
}

/** `weekday` counts from Monday, which is 0. */
export function findWeekday(now: TZDate, weekday: number, isNextWeek: boolean): Day {
  if (isNextWeek) return { ...wholeDay(addDays(startOfISOWeek(now), 7 + weekday)), kind: 'weekday' };
  return { ...wholeDay(addDays(now, (weekday + 8 - getISODay(now)) % 7)), kind: 'weekday', isWeekly: true };
}

export function findWeekend(now: TZDate, isNextWeek: boolean): Day {
  const saturday = addDays<TZDate>(startOfISOWeek(now), isNextWeek ? 12 : 5);
  return wholeDay(saturday > now ? saturday : addDays(saturday, 1));
}

/** Returns the start of the next week, month or year. */
export function findNext(now: TZDate, grain: 'week' | 'month' | 'year'): Day {
  const start = { week: startOfISOWeek, month: startOfMonth, year: startOfYear }[grain];
  return { date: start(add(now, { [`${grain}s`]: 1 })), grain };
}

export function addSpan(now: TZDate, amount: number, unit: Unit): Day {
  const date = add(now, { [`${unit}s`]: amount });
  // "14 days" are two weeks.
  const weeks = { week: amount, day: amount % 7 === 0 ? amount / 7 : 0 }[unit as string] ?? 0;
  return unit === 'minute' || unit === 'hour'
    ? { date: startOfMinute(date), grain: 'minute' }
    : { ...wholeDay(date), ...(weeks > 0 && { weeks }) };
}

/** Returns null if the month has no such day, as with February 30. `month` counts from 0 and can be greater than 11. */
function createDay(now: TZDate, year: number, month: number, day: number): TZDate | null {
  const isPossible = day > 0 && day <= getDaysInMonth(new Date(year, month));
  return isPossible ? startOfDay(new TZDate(year, month, day, now.timeZone)) : null;
}

/**
 * Without a year, returns the next occurrence of the day. February 29 can be up to eight years away. `month` counts
 * from 0.
 */
export function findCalendarDay(
  now: TZDate,
  day: number,
  month: number,
  year: string | undefined,
): Day | null {
  if (year) {
    const date = createDay(now, Number(year.padStart(4, '20')), month, day);
    return date && { date, grain: 'day', kind: 'date', isYearly: false };
  }
  // Compares numbers, because dates in a time zone are slow and a text can have dozens of possible days.
  const isPast = (month - now.getMonth() || day - now.getDate()) < 0;
  for (let ahead = isPast ? 1 : 0; ahead <= 8; ahead++) {
    const date = createDay(now, now.getFullYear() + ahead, month, day);
    if (date) return { date, grain: 'day', kind: 'date', isYearly: true };
  }
  return null;
}

/** Returns the next day with this number, which is in this month or a later one. */
export function findDayOfMonth(now: TZDate, day: number): Day | null {
  for (let ahead = day < now.getDate() ? 1 : 0; ahead <= 2; ahead++) {
    const date = createDay(now, now.getFullYear(), now.getMonth() + ahead, day);
    if (date) return { date, grain: 'day', kind: 'date', isOfAnyMonth: true };
  }
  return null;
}

/** The year of a date with dots or dashes. Other numbers with two digits are more likely the end of a version. */
export const NUMERIC_YEAR = String.raw`20\d\d|[23]\d`;

/** Reads a date such as 3/4 or 3.4.2027. Its order depends on the user's settings, whatever the language of the text. */
export function findNumericDay(
  { first, second, year }: Readonly<Record<string, string | undefined>>,
  { now, isMonthFirst }: DateContext,
): Day | null {
  // "02/27" is more likely February 2027 where the day comes first.
  const years = Number(second) - (now.getFullYear() % 100);
  if (!year && !isMonthFirst && Number(second) > 12 && years >= 0 && years <= 10) return null;
  const [day, month] = (isMonthFirst ? [second, first] : [first, second]).map(Number) as [number, number];
  // As in "Shrimp 16/20".
  if (day > 12 && month > 12) return null;
  // If the month would be greater than 12, the day and month must be the other way round.
  return month > 12 ? findCalendarDay(now, month, day - 1, year) : findCalendarDay(now, day, month - 1, year);
}

/** Reads a date such as "4.1.", which is always January 4: the last dot is written only where the day comes first. */
export function findDottedDay(groups: Readonly<Record<string, string | undefined>>, context: DateContext) {
  return findNumericDay(groups, groups.year ? context : { ...context, isMonthFirst: false });
}

/** On December 30, "Saturday 30th" is in January. Returns the next 30th if none of the next ones is a Saturday. */
function moveToWeekday({ date, isOfAnyMonth }: Day, weekday: number): TZDate {
  const months = isOfAnyMonth ? [0, 1, 2] : [];
  const dates = months.map((ahead) => addMonths<TZDate>(date, ahead));
  return dates.find((day) => day.getDate() === date.getDate() && getISODay(day) === weekday) ?? date;
}

/**
 * Combines two neighbouring phrases for one day, as in "Friday, 20/3" and "Thursday next week". Returns null if they
 * don't belong together.
 */
export function joinDays(first: Day, second: Day): Day | null {
  // As in "tomorrow in one week".
  if (second.weeks && !first.kind && !first.weeks && first.grain === 'day')
    return wholeDay(addWeeks(first.date, second.weeks));
  const [weekday, other] = first.kind === 'weekday' ? [first, second] : [second, first];
  if (weekday.kind !== 'weekday') return null;
  if (other.grain === 'week')
    return { ...wholeDay(addDays(other.date, getISODay(weekday.date) - 1)), kind: 'weekday' };
  if (other.weeks) {
    const monday = startOfISOWeek<TZDate>(other.date);
    const isFirst = weekday === first;
    return wholeDay(
      isFirst ? addWeeks(weekday.date, other.weeks) : addDays(monday, getISODay(weekday.date) - 1),
    );
  }
  // The number in "Paella para 10 domingo" is an amount.
  const isAmount = other === first && other.needsWeekday && !other.isYearly;
  if (other.kind !== 'date' || isAmount) return null;
  const date = moveToWeekday(other, getISODay(weekday.date));
  const isSameDay = getISODay(weekday.date) === getISODay(date);
  // A date decides against a wrong weekday before it. One after it can be the start of something else, and an
  // ambiguous one can be an ordinary word, as in "Voir la mer 3 avril".
  const isClear = weekday === first && !weekday.needsTime && !other.needsWeekday && !other.needsTime;
  return isSameDay || isClear
    ? {
        ...wholeDay(date),
        kind: 'date',
        isYearly: Boolean(other.isYearly),
        hasPlainNumber: Boolean(other.needsWeekday),
        isOfAnyMonth: Boolean(other.isOfAnyMonth),
      }
    : null;
}
