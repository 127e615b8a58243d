import { TZDate } from '@date-fns/tz';
import { endOfDay } from 'date-fns';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { UnreachableCaseError } from '../../../../model/errors/UnreachableCaseError';
import type { CardRecurrenceRepeatBy } from '../../../../model/records/CardRecurrence';
import { parseLocalDay } from '../records/localDay';
import { formatZonedDay, hasOffset } from '../records/zonedTime';
import type { CalendarEventRecurrence, ReadRecurrence } from './CalendarEventRecurrence';

const RULE_NAME = 'RRULE';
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

function getWeekday(startDate: string, timezone: string): WeekdayShort {
  const day = parseLocalDay(
    hasOffset(startDate) ? formatZonedDay(Date.parse(startDate), timezone) : startDate,
  );
  if (!day) throw new Error('The series has no valid start');
  return WeekdayShort[day.getDay()] as WeekdayShort;
}

type RuleParts = ReadonlyMap<string, string>;

export function parseRepeatByMonth(
  parts: RuleParts,
  startDate: string,
  timezone: string,
): CardRecurrenceRepeatBy {
  const dayOfMonth = parts.get('BYMONTHDAY');
  if (dayOfMonth !== undefined) return { type: 'dayOfMonth', dayOfMonth: readInteger(dayOfMonth) };
  const index = parts.get('BYSETPOS');
  if (index === undefined) throw new Error('unknow google recurrence by month');
  const day = parts.get('BYDAY');
  return {
    type: 'dayOfWeek',
    dayOfWeek: day === undefined ? getWeekday(startDate, timezone) : convertDay(day),
    dayOfWeekIndex: readInteger(index),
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
  switch (parts.get('FREQ')) {
    case 'DAILY':
      return { recurrence: { ...shared, type: 'daily' }, isPotentiallyIncomplete: false };
    case 'WEEKLY': {
      const daysOfWeek = parts.get('BYDAY')?.split(',').map(convertDay) ?? [getWeekday(startDate, timezone)];
      return {
        recurrence: { ...shared, type: 'weekly', daysOfWeek, weekStartOn },
        isPotentiallyIncomplete: false,
      };
    }
    case 'MONTHLY': {
      const repeatBy = parseRepeatByMonth(parts, startDate, timezone);
      return { recurrence: { ...shared, type: 'monthly', repeatBy }, isPotentiallyIncomplete: false };
    }
    case 'YEARLY':
      return { recurrence: { ...shared, type: 'yearly' }, isPotentiallyIncomplete: parts.has('BYSETPOS') };
    default:
      return { recurrence: null, isPotentiallyIncomplete: false };
  }
}

/** Reads the first line only. Never throws. */
function mapGoogleToRecurrence(source: GoogleRecurrenceSource): ReadRecurrence {
  const [line] = source.recurrence ?? [];
  if (!line?.startsWith(`${RULE_NAME}:`)) return { recurrence: null, isPotentiallyIncomplete: false };
  try {
    return readRule(parseRule(line), source);
  } catch {
    return { recurrence: null, isPotentiallyIncomplete: true };
  }
}

export const calendarGoogleRecurrenceMapper = { mapRecurrenceToGoogle, mapGoogleToRecurrence };
