import type { TZDate } from '@date-fns/tz';
import {
  add,
  addDays,
  addMonths,
  addWeeks,
  addYears,
  getISODay,
  lastDayOfMonth,
  set,
  startOfDay,
  startOfHour,
  startOfISOWeek,
  startOfMinute,
  startOfMonth,
  startOfYear,
} from 'date-fns';
import { phraseRule } from './PhraseRule';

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
  /** Set for weekday names. Today's weekday means next week if the given time has already passed. */
  readonly isWeekly?: boolean;
  /** Whether the phrase asks for a repetition, which a date can't express. */
  readonly isRepeated?: boolean;
}

const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];
const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];
const COUNTS = 'one two three four five six seven eight nine ten eleven twelve'.split(' ');

const ON = '(?:(?<on>on|by|due|until) )?';
const WEEKDAY =
  '(?<weekday>(?:mon|tues|wednes|thurs|fri|satur|sun)day|mon|tues?|wed|thu(?:rs?)?|fri|sat|sun)';
const MONTH =
  '(?<month>jan(?:uary)?|feb(?:ruary)?|mar(?:ch)?|apr(?:il)?|may|june?|july?|aug(?:ust)?|sep(?:t|tember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?)';
const DAY = String.raw`(?<day>\d{1,2})(?:st|nd|rd|th)?`;
const YEAR = String.raw`(?:,? (?<year>20\d\d))?`;
const SPAN = String.raw`(?<count>\d{1,3}|an?|${COUNTS.join('|')}) ?(?<unit>min(?:ute)?|h(?:ou)?r|day|week|month|year)s?`;
/** Rejects fractions and idioms that look like dates, such as "1/2 cup" and "24/7". */
const NOT_AN_AMOUNT =
  '(?<!24/7)(?! (?:of|cups?|tsp|tbsp|inch|kg|lbs?|pounds?|lit(?:re|er)s?|miles?|hours?)\\b)';

const rule = phraseRule<DateContext, Day>;
const wholeDay = (date: TZDate): Day => ({ date: startOfDay(date), grain: 'day' });

/** Without a year, returns the next occurrence of the day. February 29 can be up to eight years away. */
function findCalendarDay(now: TZDate, day: number, month: number, year: string | undefined): Day | null {
  const years = year
    ? [Number(year.padStart(4, '20'))]
    : Array.from({ length: 9 }, (_, ahead) => now.getFullYear() + ahead);
  const date = years
    .map((year) => addDays(set<TZDate>(startOfYear(now), { year, month }), day - 1))
    .find((date) => date.getMonth() === month && date.getDate() === day && (year || date >= startOfDay(now)));
  return date ? wholeDay(date) : null;
}

function readNamedMonth({ day, month = '', year }: Record<string, string | undefined>, { now }: DateContext) {
  return findCalendarDay(now, Number(day), MONTHS.indexOf(month.slice(0, 3)), year);
}

function readDigits({ first, second, year }: Record<string, string | undefined>, context: DateContext) {
  const [day, month] = (context.isMonthFirst ? [second, first] : [first, second]).map(Number) as [
    number,
    number,
  ];
  // If the month would be greater than 12, the day and month must be the other way round.
  return month > 12
    ? findCalendarDay(context.now, month, day - 1, year)
    : findCalendarDay(context.now, day, month - 1, year);
}

function readSpan({ count = '', unit = '' }: Record<string, string | undefined>, { now }: DateContext): Day {
  const amount = /^\d/.test(count) ? Number(count) : Math.max(COUNTS.indexOf(count) + 1, 1);
  if (unit.startsWith('min')) return { date: startOfMinute(add(now, { minutes: amount })), grain: 'minute' };
  if (unit.startsWith('h')) return { date: startOfMinute(add(now, { hours: amount })), grain: 'minute' };
  return { date: startOfHour(add(now, { [`${unit}s`]: amount })), grain: 'hour' };
}

/** English phrases for a day, or for a time relative to now. */
export const DAY_PHRASES = [
  rule(`${ON}today`, (_, { now }) => wholeDay(now)),
  rule('yesterday', (_, { now }) => wholeDay(addDays(now, -1))),
  rule(`${ON}(?:tomm?orr?ow|tmrw?)`, (_, { now }) => wholeDay(addDays(now, 1))),
  rule(`every (?:other )?(?:day|morning|evening|night|${WEEKDAY})`, (_, { now }) => ({
    ...wholeDay(now),
    isRepeated: true,
  })),
  rule(`${ON}(?:the )?day after tomorrow`, (_, { now }) => wholeDay(addDays(now, 2))),
  rule(`${ON}(?:(?<which>this|next|coming) )?${WEEKDAY}`, ({ on, which, weekday = '' }, { now }) => {
    const index = WEEKDAYS.indexOf(weekday.slice(0, 3));
    if (which === 'next') return wholeDay(addDays(startOfISOWeek(now), 7 + index));
    return {
      ...wholeDay(addDays(now, (index + 8 - getISODay(now)) % 7)),
      isWeekly: true,
      needsTime: !on && !which && !weekday.endsWith('day'),
    };
  }),
  rule(`${ON}(?<which>this|next|(?:on|at|over) the) weekend`, ({ which }, { now }) => {
    const saturday = addDays<TZDate>(startOfISOWeek(now), which === 'next' ? 12 : 5);
    return wholeDay(saturday > now ? saturday : addDays(saturday, 1));
  }),
  rule(`${ON}next week`, (_, { now }) => ({ date: startOfISOWeek(addWeeks(now, 1)), grain: 'week' })),
  rule(`${ON}next month`, (_, { now }) => ({ date: startOfMonth(addMonths(now, 1)), grain: 'month' })),
  rule(`${ON}next year`, (_, { now }) => ({ date: startOfYear(addYears(now, 1)), grain: 'year' })),
  rule('(?:(?:by|at) )?(?:the )?end of (?:the )?month', (_, { now }) => wholeDay(lastDayOfMonth(now))),
  rule(`in ${SPAN}`, readSpan),
  rule(`${SPAN} from now`, readSpan),
  rule('in half an hour', (_, context) => readSpan({ count: '30', unit: 'min' }, context)),
  rule(`${ON}(?:${WEEKDAY},? )?(?:the )?${DAY} (?:of )?${MONTH}${YEAR}`, readNamedMonth),
  rule(`${ON}(?:${WEEKDAY},? )?${MONTH} ${DAY}${YEAR}`, readNamedMonth),
  rule(String.raw`(?:on|by) the (?<day>\d{1,2})(?:st|nd|rd|th)(?! (?!at\b)\p{L})`, ({ day }, { now }) => {
    const date = [0, 1, 2]
      .map((ahead) => addDays<TZDate>(startOfMonth(addMonths(now, ahead)), Number(day) - 1))
      .find((date) => date.getDate() === Number(day) && date >= startOfDay(now));
    return date ? wholeDay(date) : null;
  }),
  rule(
    String.raw`${ON}(?<first>\d\d?)/(?<second>\d\d?)(?:/(?<year>(?:20)?\d\d))?${NOT_AN_AMOUNT}`,
    readDigits,
  ),
  rule(String.raw`${ON}(?<first>\d\d?)\.(?<second>\d\d?)\.(?<year>20\d\d)`, readDigits),
  // Where the day comes first, as in the German "am 5.1.". The last dot tells it from a version or an amount.
  rule(String.raw`(?:am |${ON})(?<first>\d\d?)\.(?<second>\d\d?)\.`, (groups, context) =>
    context.isMonthFirst ? null : readDigits(groups, context),
  ),
  rule(String.raw`${ON}(?<year>20\d\d)-(?<month>\d\d)-(?<day>\d\d)`, ({ year, month, day }, { now }) =>
    findCalendarDay(now, Number(day), Number(month) - 1, year),
  ),
];
