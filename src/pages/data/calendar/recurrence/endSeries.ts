import { addDays, startOfDay } from 'date-fns';
import { formatDay } from '../records/localDay';
import { formatUntil } from './calendarGoogleRecurrenceMapper';

/**
 * Ends a rule, without its "RRULE:" prefix, before the local day of `time`. The end of an all-day series is a
 * day without a time zone. West of Greenwich, an instant would include the first occurrence after the end.
 */
export function endRuleBefore(rule: string, time: number, isAllDay: boolean): string {
  const until = isAllDay
    ? `${formatDay(addDays(startOfDay(time), -1).getTime()).replaceAll('-', '')}T000000Z`
    : formatUntil(startOfDay(time).getTime() - 1);
  const parts = rule.split(';').filter((part) => part && !/^(COUNT|UNTIL)=/.test(part));
  return [...parts, `UNTIL=${until}`].join(';');
}

/** Ends every rule among the lines of a series. Other lines, such as exceptions, stay as they are. */
export function endRulesBefore(lines: readonly string[], time: number, isAllDay: boolean): string[] {
  const prefix = 'RRULE:';
  return lines.map((line) =>
    line.startsWith(prefix) ? prefix + endRuleBefore(line.slice(prefix.length), time, isAllDay) : line,
  );
}
