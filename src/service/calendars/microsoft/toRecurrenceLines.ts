import type { PatternedRecurrence, WeekIndex } from '@microsoft/microsoft-graph-types';
import { toInstant } from '../EventStore';
import type { ZonedText } from '../iCalendar';

const WEEK_INDEXES: Readonly<Record<WeekIndex, number>> = {
  first: 1,
  second: 2,
  third: 3,
  fourth: 4,
  last: -1,
};

/** In a month without this day, Outlook takes the last one. */
const toMonthDay = (day = 1, lastDay = 31) => (day >= lastDay ? -1 : day);

/** Returns the lines of an iCalendar event for a Graph recurrence. Throws if the recurrence is incomplete. */
export function toRecurrenceLines({ pattern, range }: PatternedRecurrence, start: ZonedText): string[] {
  const days = pattern?.daysOfWeek?.map((day) => day.slice(0, 2).toUpperCase()).join(',');
  const position = `BYDAY=${days};BYSETPOS=${WEEK_INDEXES[pattern?.index ?? 'first']}`;
  const month = `BYMONTH=${pattern?.month}`;
  const weekStart = (pattern?.firstDayOfWeek ?? 'sunday').slice(0, 2).toUpperCase();
  const parts = {
    daily: 'FREQ=DAILY',
    weekly: `FREQ=WEEKLY;BYDAY=${days};WKST=${weekStart}`,
    absoluteMonthly: `FREQ=MONTHLY;BYMONTHDAY=${toMonthDay(pattern?.dayOfMonth)}`,
    relativeMonthly: `FREQ=MONTHLY;${position}`,
    absoluteYearly: `FREQ=YEARLY;${month};BYMONTHDAY=${toMonthDay(pattern?.dayOfMonth, pattern?.month === 2 ? 29 : 31)}`,
    relativeYearly: `FREQ=YEARLY;${month};${position}`,
  }[pattern?.type ?? 'daily'];
  const needsDays = pattern?.type === 'weekly' || pattern?.type?.startsWith('relative');
  if (!pattern?.type || !pattern.interval || !range?.type || !range.startDate || (needsDays && !days)) {
    throw new Error('The recurrence lacks a required property');
  }
  return [`RRULE:${parts};INTERVAL=${pattern.interval}${toLimit(range, start)}`];
}

function toLimit(range: NonNullable<PatternedRecurrence['range']>, start: ZonedText): string {
  if (range.type === 'numbered') return `;COUNT=${range.numberOfOccurrences}`;
  if (range.type !== 'endDate' || !range.endDate) return '';
  if (start.dt.length === 10) return `;UNTIL=${range.endDate.replaceAll('-', '')}`;
  const end = new Date(toInstant({ dt: `${range.endDate}T23:59:59`, zone: start.zone }));
  return `;UNTIL=${end.toISOString().replace(/[-:]|\.\d+/g, '')}`;
}
