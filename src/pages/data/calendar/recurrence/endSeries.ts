import { TZDate } from '@date-fns/tz';
import { addDays, startOfDay } from 'date-fns';
import { formatDay } from '../records/localDay';
import { formatUntil } from './calendarGoogleRecurrenceMapper';

interface SeriesEnd {
  /** When the series has the first occurrence that it loses, in epoch milliseconds. */
  readonly time: number;
  readonly isAllDay: boolean;
  /** The zone of the series. The user can see its occurrences on other days. */
  readonly timeZone: string;
}

/**
 * Ends a rule, without its "RRULE:" prefix, before the day of an occurrence. The end of an all-day series is a day
 * without a time zone. West of Greenwich, an instant would include the first occurrence after the end.
 */
export function endRuleBefore(rule: string, { time, isAllDay, timeZone }: SeriesEnd): string {
  const until = isAllDay
    ? `${formatDay(addDays(startOfDay(time), -1).getTime()).replaceAll('-', '')}T000000Z`
    : formatUntil(startOfDay(new TZDate(time, timeZone)).getTime() - 1);
  const parts = rule.split(';').filter((part) => part && !/^(COUNT|UNTIL)=/.test(part));
  return [...parts, `UNTIL=${until}`].join(';');
}

/** Ends every rule among the lines of a series. Other lines, such as exceptions, stay as they are. */
export function endRulesBefore(lines: readonly string[], end: SeriesEnd): string[] {
  const prefix = 'RRULE:';
  return lines.map((line) =>
    line.startsWith(prefix) ? prefix + endRuleBefore(line.slice(prefix.length), end) : line,
  );
}
