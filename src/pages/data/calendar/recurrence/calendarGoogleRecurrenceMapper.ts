import { TZDate } from '@date-fns/tz';
import { endOfDay } from 'date-fns';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { UnreachableCaseError } from '../../../../model/errors/UnreachableCaseError';
import {
  type CardRecurrenceRepeatBy,
  LAST_WEEKDAY_OF_THE_MONTH,
} from '../../../../model/records/CardRecurrence';
import { parseLocalDay } from '../records/localDay';
import { formatZonedDay, hasOffset } from '../records/zonedTime';
import type { CalendarEventRecurrence, ReadRecurrence } from './CalendarEventRecurrence';

const RULE_NAME = 'RRULE';
/** The `dayOfMonth` that means the last day of the month. */
const LAST_DAY = -1;
const UNTIL = /^(\d{4})(\d\d)(\d\d)(?:T(\d\d)(\d\d)(\d\d)(Z?))?$/;

export function mapDayOfWeek(day: WeekdayShort): string {
  return day.slice(0, 2).toUpperCase();
}

export function convertDay(code: string): WeekdayShort {
  const day = WeekdayShort.find((name) => mapDayOfWeek(name) === code);
  if (!day) throw new Error(`unknown google recurrence by day: ${code}`);
  return day;
}

/** Writes an instant as "20240630T215959Z". */
export function formatUntil(time: number): string {
  return `${new Date(time).toISOString().replace(/[-:]/g, '').slice(0, 15)}Z`;
}

function writeFrequency(recurrence: CalendarEventRecurrence, startDateTime: number | string): string {
  switch (recurrence.type) {
    case 'daily':
      return 'FREQ=DAILY';
    case 'weekly':
      return `FREQ=WEEKLY;BYDAY=${recurrence.daysOfWeek.map(mapDayOfWeek).join(',')}`;
    case 'monthly': {
      const { repeatBy } = recurrence;
      return repeatBy.type === 'dayOfMonth'
        ? `FREQ=MONTHLY;BYMONTHDAY=${repeatBy.dayOfMonth}`
        : `FREQ=MONTHLY;BYSETPOS=${repeatBy.dayOfWeekIndex};BYDAY=${mapDayOfWeek(repeatBy.dayOfWeek)}`;
    }
    case 'yearly': {
      const start = new Date(startDateTime);
      return `FREQ=YEARLY;BYMONTH=${start.getMonth() + 1};BYMONTHDAY=${start.getDate()}`;
    }
    default:
      throw new UnreachableCaseError(recurrence);
  }
}

function writeTermination({
  terminationType,
  terminationDate = '',
  terminationOccurrences,
}: CalendarEventRecurrence): string {
  switch (terminationType) {
    case null:
      return '';
    case 'occurrences':
      return `COUNT=${terminationOccurrences}`;
    case 'date':
      return `UNTIL=${formatUntil(Date.parse(terminationDate))}`;
    default:
      throw new UnreachableCaseError(terminationType);
  }
}

/** Returns a list with the one line "RRULE:…". A `terminationDate` without a time means midnight UTC. */
function mapRecurrenceToGoogle({
  recurrence,
  startDateTime,
}: {
  recurrence: CalendarEventRecurrence;
  startDateTime: number | string;
}): [string] {
  const parts = [
    writeFrequency(recurrence, startDateTime),
    `INTERVAL=${recurrence.repeatEvery}`,
    writeTermination(recurrence),
  ];
  return [`${RULE_NAME}:${parts.filter(Boolean).join(';')}`];
}

/**
 * Returns the rule lines of an event. A series of timed events must end with its last day, not when that day
 * begins, or the last occurrence is missing.
 */
export function writeRecurrenceRule(
  recurrence: CalendarEventRecurrence,
  { startDateTime, isAllDay }: { startDateTime: number; isAllDay: boolean },
): [string] {
  if (isAllDay) return mapRecurrenceToGoogle({ recurrence, startDateTime });
  // A yearly event repeats on its day in the zone of the series, which can be another one for the user.
  const firstDay = parseLocalDay(formatZonedDay(startDateTime, recurrence.timezone))?.getTime();
  const start = { startDateTime: firstDay ?? startDateTime };
  const lastDay = parseLocalDay(recurrence.terminationDate ?? '');
  if (!lastDay) return mapRecurrenceToGoogle({ recurrence, ...start });
  const [year, month, date] = [lastDay.getFullYear(), lastDay.getMonth(), lastDay.getDate()];
  const end = endOfDay(new TZDate(year, month, date, recurrence.timezone)).getTime();
  const terminationDate = new Date(end).toISOString();
  return mapRecurrenceToGoogle({ recurrence: { ...recurrence, terminationDate }, ...start });
}

/** Midnight UTC stands for the day itself, whatever the time zone. */
function readUntil(value: string, timezone: string): string {
  const [, year, month, date, hours = '00', minutes = '00', seconds = '00', zone] = UNTIL.exec(value) ?? [];
  if (!year) throw new Error(`The end of a series can't be read: ${value}`);
  const day = `${year}-${month}-${date}`;
  const time = `${hours}:${minutes}:${seconds}`;
  return zone && time !== '00:00:00' ? formatZonedDay(Date.parse(`${day}T${time}Z`), timezone) : day;
}

const readInteger = (text: string) => Number.parseInt(text, 10) || 1;

function getStartDay(startDate: string, timezone: string): Date {
  const day = parseLocalDay(
    hasOffset(startDate) ? formatZonedDay(Date.parse(startDate), timezone) : startDate,
  );
  if (!day) throw new Error('The series has no valid start');
  return day;
}

const getWeekday = (startDate: string, timezone: string) =>
  WeekdayShort[getStartDay(startDate, timezone).getDay()] as WeekdayShort;

type RuleParts = ReadonlyMap<string, string>;

/** Reads a weekday with its week of the month, such as "2TU" or "-1FR". */
const WEEKDAY_OF_MONTH = /^([+-]?\d+)([A-Z]{2})$/;

/** Throws if the rule repeats on more than one day of the month. */
export function parseRepeatByMonth(
  parts: RuleParts,
  startDate: string,
  timezone: string,
): CardRecurrenceRepeatBy {
  const [dayOfMonth, position, day] = ['BYMONTHDAY', 'BYSETPOS', 'BYDAY'].map((name) => parts.get(name));
  if (dayOfMonth !== undefined) {
    const number = readInteger(dayOfMonth);
    if (dayOfMonth.includes(',') || position !== undefined || day !== undefined || number < LAST_DAY)
      throw new Error(`unknow google recurrence by month: ${[...parts.values()]}`);
    return { type: 'dayOfMonth', dayOfMonth: number };
  }
  if (position === undefined && day === undefined) {
    return { type: 'dayOfMonth', dayOfMonth: getStartDay(startDate, timezone).getDate() };
  }
  const [, week = position, weekday = day] = WEEKDAY_OF_MONTH.exec(day ?? '') ?? [];
  const dayOfWeekIndex = readInteger(week ?? '');
  const isInEveryMonth =
    dayOfWeekIndex === LAST_WEEKDAY_OF_THE_MONTH || [1, 2, 3, 4].includes(dayOfWeekIndex);
  // "BYDAY=TU" alone means every Tuesday of the month.
  if (week === undefined || !isInEveryMonth || (week !== position && position !== undefined))
    throw new Error(`unknow google recurrence by month: ${[...parts.values()]}`);
  return {
    type: 'dayOfWeek',
    dayOfWeek: weekday === undefined ? getWeekday(startDate, timezone) : convertDay(weekday),
    dayOfWeekIndex,
  };
}

export interface GoogleRecurrenceSource {
  /** The lines of the series. */
  readonly recurrence: readonly string[] | null | undefined;
  /** The zone of the series. */
  readonly timezone: string;
  /** The user's first day of the week. */
  readonly weekStartOn: WeekdayShort;
  /** The start of the series, as a date or a date and time. */
  readonly startDate: string;
}

function parseRule(line: string): RuleParts {
  return new Map(
    line
      .slice(RULE_NAME.length + 1)
      .split(';')
      .filter(Boolean)
      .map((part): [string, string] => {
        const [name, value, ...rest] = part.split('=');
        if (!name || value === undefined || rest.length > 0) throw new Error(`Malformed rule part: ${part}`);
        return [name, value];
      }),
  );
}

/** The parts of a rule that `CalendarEventRecurrence` can express, beside those that every rule can have. */
const READABLE_PARTS: Readonly<Record<string, readonly string[]>> = {
  WEEKLY: ['BYDAY'],
  MONTHLY: ['BYDAY', 'BYSETPOS', 'BYMONTHDAY'],
  YEARLY: ['BYMONTH', 'BYMONTHDAY'],
};

const hasOtherParts = (parts: RuleParts, frequency: string) =>
  [...parts.keys()].some((name) => /^BY/.test(name) && !(READABLE_PARTS[frequency] ?? []).includes(name));

/** Throws for a rule that `CalendarEventRecurrence` can't express. */
function readRule(parts: RuleParts, source: GoogleRecurrenceSource): ReadRecurrence {
  const { timezone, weekStartOn, startDate } = source;
  const until = parts.get('UNTIL');
  const count = parts.get('COUNT');
  const shared = {
    repeatEvery: readInteger(parts.get('INTERVAL') ?? '1'),
    timezone,
    ...(until !== undefined
      ? { terminationType: 'date' as const, terminationDate: readUntil(until, timezone) }
      : count !== undefined
        ? { terminationType: 'occurrences' as const, terminationOccurrences: readInteger(count) }
        : { terminationType: null }),
  };
  // Some programs write "every weekday" as a daily rule with days.
  const isOnWeekdays = parts.get('FREQ') === 'DAILY' && parts.has('BYDAY') && shared.repeatEvery === 1;
  const frequency = isOnWeekdays ? 'WEEKLY' : (parts.get('FREQ') ?? '');
  const isIncomplete = hasOtherParts(parts, frequency);
  if (isIncomplete && frequency !== 'YEARLY') throw new Error(`Unknown parts of a ${frequency} rule`);
  const complete = (recurrence: CalendarEventRecurrence) => ({ recurrence, isPotentiallyIncomplete: false });
  switch (frequency) {
    case 'DAILY':
      return complete({ ...shared, type: 'daily' });
    case 'WEEKLY': {
      const daysOfWeek = parts.get('BYDAY')?.split(',').map(convertDay) ?? [getWeekday(startDate, timezone)];
      return complete({ ...shared, type: 'weekly', daysOfWeek, weekStartOn });
    }
    case 'MONTHLY':
      return complete({
        ...shared,
        type: 'monthly',
        repeatBy: parseRepeatByMonth(parts, startDate, timezone),
      });
    case 'YEARLY': {
      const hasSeveralDays = /,/.test(`${parts.get('BYMONTH')}${parts.get('BYMONTHDAY')}`);
      return {
        recurrence: { ...shared, type: 'yearly' },
        isPotentiallyIncomplete: isIncomplete || hasSeveralDays,
      };
    }
    default:
      throw new Error(`Unknown frequency: ${frequency}`);
  }
}

/**
 * Reads the first rule among the lines, which can be in any order. If it can't be read, `isPotentiallyIncomplete` is
 * true. Never throws.
 */
function mapGoogleToRecurrence(source: GoogleRecurrenceSource): ReadRecurrence {
  const lines = source.recurrence ?? [];
  const [rule, ...others] = lines.filter((line) => line.startsWith(`${RULE_NAME}:`));
  // A series can also consist of single dates.
  if (!rule)
    return { recurrence: null, isPotentiallyIncomplete: lines.some((line) => /^RDATE\b/.test(line)) };
  try {
    const read = readRule(parseRule(rule), source);
    return { ...read, isPotentiallyIncomplete: read.isPotentiallyIncomplete || others.length > 0 };
  } catch {
    return { recurrence: null, isPotentiallyIncomplete: true };
  }
}

export const calendarGoogleRecurrenceMapper = { mapRecurrenceToGoogle, mapGoogleToRecurrence };
