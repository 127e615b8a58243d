import { tzOffset } from '@date-fns/tz';
import { isEqual, omit } from 'es-toolkit';
import { z } from 'zod';
import { isTimeZone } from '../dates/isTimeZone';
import { id } from '../kinds/RecordKind';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/** Later years have more than four digits, which a due date can't express. */
const LAST_DAY = Date.UTC(9999, 11, 30);

/** As `dayOfMonth` or `dayOfWeekIndex`, selects the last such day of the month. */
export const LAST = -1;

export const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
const Weekday = z.enum(WEEKDAYS);

const shared = {
  repeatEvery: z.number().int().min(1),
  terminationType: z.enum(['date', 'occurrences']).nullable(),
  /** The last day of the series, as "yyyy-MM-dd". */
  terminationDate: z.string().optional(),
  /** How many occurrences remain, including the current card. */
  terminationOccurrences: z.number().int().optional(),
  timezone: z.string().refine(isTimeZone),
  trigger: z.discriminatedUnion('type', [
    z.object({ type: z.enum(['card_due', 'card_checked', 'card_archived']) }),
    z.object({ type: z.literal('card_moved_sections'), sectionId: z.array(id) }),
    z.object({ type: z.literal('card_tag_added'), tagId: z.array(id) }),
  ]),
  fieldsToDuplicate: z.record(z.string(), z.boolean()),
  createInSection: id,
  /**
   * Set by the service when the card is due on another date than the rule intends, because that day or time does
   * not exist (29 February, or 02:30 when the clocks go forward) or because somebody moved this occurrence. Later
   * occurrences don't inherit the move.
   */
  displaced: z
    .object({
      /** The intended day and time (minutes since midnight) in the rule's time zone. */
      day: z.iso.date(),
      minutes: z.number().int().nullable(),
      /** For a yearly rule: stays 29 while `day` is 28 February. */
      dayOfMonth: z.number().int().min(1),
    })
    .optional(),
};

export const Recurrence = z.discriminatedUnion('type', [
  z.looseObject({ ...shared, type: z.enum(['daily', 'yearly']) }),
  z.looseObject({
    ...shared,
    type: z.literal('weekly'),
    weekStartOn: Weekday.default('mon'),
    daysOfWeek: z.array(Weekday).min(1),
  }),
  z.looseObject({
    ...shared,
    type: z.literal('monthly'),
    repeatBy: z.discriminatedUnion('type', [
      z.object({
        type: z.literal('dayOfMonth'),
        dayOfMonth: z.literal(LAST).or(z.number().int().min(1).max(31)),
      }),
      z.object({
        type: z.literal('dayOfWeek'),
        dayOfWeek: Weekday,
        dayOfWeekIndex: z.literal([1, 2, 3, 4, LAST]),
      }),
    ]),
  }),
]);
export type Recurrence = z.output<typeof Recurrence>;
export type Displacement = NonNullable<Recurrence['displaced']>;

/**
 * A calendar day, stored as its midnight in UTC. Only the UTC methods of `Date` are used on it, so neither
 * the machine's time zone nor daylight saving time can affect the arithmetic.
 */
type Day = Date;

/** A due date as it reads in the rule's time zone. */
interface LocalDate {
  readonly day: Day;
  /** Minutes since midnight, or null for a date without a time. */
  readonly minutes: number | null;
}

export interface Occurrence {
  readonly dueDate: string;
  /** The rule to store on the card that is due on `dueDate`. */
  readonly rule: Recurrence;
}

/**
 * Returns the first date on or after `dueDate` that matches the rule, in the same format as `dueDate`, or
 * null if the series ends before that date.
 */
export function findFirstOccurrence(dueDate: string, rule: Recurrence): string | null {
  const start = parseDueDate(dueDate, rule.timezone);
  const day = findFirstDay(start.day, rule);
  if (isAfterEnd(day, rule)) return null;
  // Converting the date again would move a time in the repeated hour of a clock change back by an hour.
  if (day.getTime() === start.day.getTime()) return dueDate;
  return formatDueDate({ day, minutes: start.minutes }, rule.timezone, dueDate.endsWith('Z'));
}

/**
 * Returns the `displaced` entry for a series whose first occurrence, as calculated from `chosenDate`, falls in
 * the hour that a clock change skips. Returns null for any other series.
 */
export function findFirstDisplacement(chosenDate: string, rule: Recurrence): Displacement | null {
  const dueDate = findFirstOccurrence(chosenDate, rule);
  const { day: chosenDay, minutes } = parseDueDate(chosenDate, rule.timezone);
  if (dueDate === null || parseDueDate(dueDate, rule.timezone).minutes === minutes) return null;
  const day = findFirstDay(chosenDay, rule);
  return { day: formatDay(day), minutes, dayOfMonth: day.getUTCDate() };
}

/** Returns the `displaced` entry for an occurrence that somebody moves away from `dueDate`. */
export function displace(dueDate: string, { displaced, timezone }: Recurrence): Displacement {
  const { day, minutes } = parseDueDate(dueDate, timezone);
  return displaced ?? { day: formatDay(day), minutes, dayOfMonth: day.getUTCDate() };
}

/** Returns the `displaced` entry for an occurrence that somebody moves from one due date to another. */
export function moveOccurrence(from: string, to: string, rule: Recurrence): Displacement {
  const intended = displace(from, rule);
  const { day, minutes } = parseDueDate(to, rule.timezone);
  // Another time on the intended day is meant for the whole series.
  return formatDay(day) === intended.day ? { ...intended, minutes } : intended;
}

/** Whether two rules are the same apart from how their current occurrence was moved. */
export function isSameRule(rule: Recurrence, other: Recurrence): boolean {
  return isEqual(omit(rule, ['displaced']), omit(other, ['displaced']));
}

/**
 * Returns the rule for a card that is due on `dueDate` and continues a series that began on `start`. The card
 * stands for the last occurrence before `nextDueDate` (by default, the last one up to its own day), even if that
 * occurrence was moved to another day or time.
 */
export function continueSeries(
  { start, dueDate, nextDueDate }: { start: string; dueDate: string; nextDueDate: string | null },
  rule: Recurrence,
): Recurrence {
  const current = parseDueDate(dueDate, rule.timezone);
  const { day: firstDay, minutes } = parseDueDate(start, rule.timezone);
  const end = nextDueDate ? parseDueDate(nextDueDate, rule.timezone).day : addDays(current.day, 1);
  const dayOfMonth = firstDay.getUTCDate();
  let day = skipPeriods(firstDay, end, rule);
  for (let next = findNextDay(day, dayOfMonth, rule); next < end; next = findNextDay(day, dayOfMonth, rule))
    day = next;
  const isAsIntended =
    day.getTime() === current.day.getTime() &&
    minutes === current.minutes &&
    (rule.type !== 'yearly' || day.getUTCDate() === dayOfMonth);
  return isAsIntended ? rule : { ...rule, displaced: { day: formatDay(day), minutes, dayOfMonth } };
}

/** Returns a day of the same series that is closer to `end`, because a daily series can be many years old. */
function skipPeriods(day: Day, end: Day, { type, repeatEvery }: Recurrence): Day {
  if (type !== 'daily' && type !== 'weekly') return day;
  const period = repeatEvery * (type === 'weekly' ? 7 : 1);
  const periods = Math.floor((end.getTime() - day.getTime()) / DAY / period) - 1;
  return addDays(day, Math.max(0, periods) * period);
}

/** Whether a card is due. A date without a time is due from the start of that day in the rule's time zone. */
export function isDue(dueDate: string, { timezone }: Recurrence, now: number): boolean {
  return dueDate <= formatNow(dueDate, timezone, now);
}

/**
 * Returns the first occurrence after both `dueDate` and `now`, or null if the series has ended by then. The dates
 * missed in between get no card, so a series that is limited by count doesn't count them.
 */
export function findNextOccurrence(dueDate: string, currentRule: Recurrence, now: number): Occurrence | null {
  const { displaced, ...rule } = currentRule;
  const remaining = rule.terminationOccurrences;
  if (rule.terminationType === 'occurrences' && (remaining ?? 1) <= 1) return null;

  const due = parseDueDate(dueDate, rule.timezone);
  const intendedDay = displaced ? new Date(displaced.day) : due.day;
  // A series without a time adopts the one that a card gets. The reminders chosen with it are copied to later cards,
  // where they need a time too.
  const minutes = displaced?.minutes ?? due.minutes;
  const dayOfMonth = displaced?.dayOfMonth ?? intendedDay.getUTCDate();
  const hasUtcSuffix = due.minutes === null || dueDate.endsWith('Z');
  // A clock change just before midnight also moves an occurrence to the next day.
  const isMoved = dueDate !== formatDueDate({ day: intendedDay, minutes }, rule.timezone, hasUtcSuffix);
  // A card that somebody has moved to the day of a later occurrence stands for that one too.
  const lastDay = isMoved ? due.day : intendedDay;
  const today = parseDueDate(new Date(now).toISOString(), rule.timezone).day;
  const earliest = new Date(Math.max(addDays(lastDay, 1).getTime(), today.getTime()));
  let day = skipPeriods(intendedDay, earliest, rule);
  let nextDueDate: string;
  do {
    do day = findNextDay(day, dayOfMonth, rule);
    while (day < earliest);
    if (isAfterEnd(day, rule)) return null;
    nextDueDate = formatDueDate({ day, minutes }, rule.timezone, hasUtcSuffix);
  } while (isDue(nextDueDate, rule, now));

  const isDisplaced =
    (rule.type === 'yearly' && day.getUTCDate() !== dayOfMonth) ||
    parseDueDate(nextDueDate, rule.timezone).minutes !== minutes;
  return {
    dueDate: nextDueDate,
    rule: {
      ...rule,
      ...(remaining && { terminationOccurrences: remaining - 1 }),
      ...(isDisplaced && { displaced: { day: formatDay(day), minutes, dayOfMonth } }),
    },
  };
}

/** Moves another date of a card, such as its start, by as many days as the card's due date. */
export function moveWithDueDate(
  date: string,
  { from, to, timezone }: { from: string; to: string; timezone: string },
): string {
  const { day, minutes } = parseDueDate(date, timezone);
  const distance = parseDueDate(to, timezone).day.getTime() - parseDueDate(from, timezone).day.getTime();
  const moved = { day: new Date(day.getTime() + distance), minutes };
  return formatDueDate(moved, timezone, date.endsWith('Z'));
}

/** Returns the current day or minute in a form that sorts with due dates like `dueDate`. */
function formatNow(dueDate: string, timezone: string, now: number): string {
  const time = new Date(now).toISOString();
  return dueDate.includes('T') ? `${time.slice(0, 16)}Z` : formatDay(parseDueDate(time, timezone).day);
}

/** A due date is either a day ("2024-05-01") or a time in UTC ("2024-05-01T09:00", with or without "Z"). */
function parseDueDate(dueDate: string, timezone: string): LocalDate {
  if (!dueDate.includes('T')) return { day: new Date(`${dueDate}T00:00Z`), minutes: null };
  const time = Date.parse(`${dueDate.replace('Z', '')}Z`);
  const clock = time + getOffset(timezone, time);
  const midnight = Math.floor(clock / DAY) * DAY;
  return { day: new Date(midnight), minutes: Math.floor((clock - midnight) / MINUTE) };
}

function formatDueDate({ day, minutes }: LocalDate, timezone: string, hasUtcSuffix: boolean): string {
  if (minutes === null) return formatDay(day);
  const clock = day.getTime() + minutes * MINUTE;
  const withEarlierOffset = clock - getOffset(timezone, clock - DAY);
  const withLaterOffset = clock - getOffset(timezone, clock + DAY);
  // Around a clock change, a time that occurs twice uses its first instance, and a time that is skipped
  // moves forward by the length of the gap (02:30 becomes 03:30).
  const time =
    [withEarlierOffset, withLaterOffset].find((time) => time + getOffset(timezone, time) === clock) ??
    withEarlierOffset;
  return new Date(time).toISOString().slice(0, 16) + (hasUtcSuffix ? 'Z' : '');
}

/** Returns how many milliseconds the time zone is ahead of UTC at the given time. */
function getOffset(timezone: string, time: number): number {
  return tzOffset(timezone, new Date(time)) * MINUTE;
}

function formatDay(day: Day): string {
  return day.toISOString().slice(0, 10);
}

function isAfterEnd(day: Day, { terminationType, terminationDate }: Recurrence): boolean {
  // Also true for an invalid date, which is the result of a huge interval.
  if (!(day.getTime() <= LAST_DAY)) return true;
  return terminationType === 'date' && !!terminationDate && formatDay(day) > terminationDate;
}

function findFirstDay(day: Day, rule: Recurrence): Day {
  if (rule.type === 'weekly') return findWeekdayOnOrAfter(day, rule);
  if (rule.type !== 'monthly') return day;
  const inThisMonth = findDayInMonth(getFirstOfMonth(day, 0), rule);
  return inThisMonth >= day ? inThisMonth : findDayInMonth(getFirstOfMonth(day, 1), rule);
}

/** `dayOfMonth` is the day that a yearly series is meant to fall on. */
function findNextDay(day: Day, dayOfMonth: number, rule: Recurrence): Day {
  switch (rule.type) {
    case 'daily':
      return addDays(day, rule.repeatEvery);
    case 'yearly':
      return clampToMonth(getFirstOfMonth(day, 12 * rule.repeatEvery), dayOfMonth);
    case 'monthly':
      return findDayInMonth(getFirstOfMonth(day, rule.repeatEvery), rule);
    case 'weekly': {
      const nextWeekStart = addDays(day, countDaysUntil(rule.weekStartOn, day) || 7);
      const next = findWeekdayOnOrAfter(addDays(day, 1), rule);
      return next < nextWeekStart ? next : addDays(next, 7 * (rule.repeatEvery - 1));
    }
  }
}

function findWeekdayOnOrAfter(day: Day, { daysOfWeek }: Recurrence & { type: 'weekly' }): Day {
  return addDays(day, Math.min(...daysOfWeek.map((weekday) => countDaysUntil(weekday, day))));
}

function findDayInMonth(first: Day, { repeatBy }: Recurrence & { type: 'monthly' }): Day {
  if (repeatBy.type === 'dayOfMonth') {
    return clampToMonth(first, repeatBy.dayOfMonth === LAST ? 31 : repeatBy.dayOfMonth);
  }
  const isLast = repeatBy.dayOfWeekIndex === LAST;
  const earliest = isLast
    ? addDays(getFirstOfMonth(first, 1), -7)
    : addDays(first, 7 * (repeatBy.dayOfWeekIndex - 1));
  return addDays(earliest, countDaysUntil(repeatBy.dayOfWeek, earliest));
}

/** Returns the given day of the month that starts on `first`, or its last day if the month is too short. */
function clampToMonth(first: Day, dayOfMonth: number): Day {
  const length = addDays(getFirstOfMonth(first, 1), -1).getUTCDate();
  return addDays(first, Math.min(dayOfMonth, length) - 1);
}

function countDaysUntil(weekday: (typeof WEEKDAYS)[number], from: Day): number {
  return (WEEKDAYS.indexOf(weekday) - from.getUTCDay() + 7) % 7;
}

function getFirstOfMonth(day: Day, monthsAhead: number): Day {
  return new Date(Date.UTC(day.getUTCFullYear(), day.getUTCMonth() + monthsAhead, 1));
}

function addDays(day: Day, count: number): Day {
  return new Date(day.getTime() + count * DAY);
}
