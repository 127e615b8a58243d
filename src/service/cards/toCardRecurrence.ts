import { TZDate } from '@date-fns/tz';
import { addDays, format, getDate, getDay } from 'date-fns';
import type { RecordData } from '../kinds/RecordKind';
import type { StoredRecord } from '../storage/RecordChanges';
import { ALL_CONTENT } from './copyCard';
import { continueSeries, LAST, Recurrence, WEEKDAYS } from './recurrence';
import { toCardDate } from './toCardDate';

const TYPES: Readonly<Record<string, Recurrence['type']>> = {
  TASK_REPEAT_DAY: 'daily',
  TASK_REPEAT_WEEK: 'weekly',
  TASK_REPEAT_MONTH: 'monthly',
  TASK_REPEAT_YEAR: 'yearly',
};

interface TargetCard {
  readonly sectionId: string;
  readonly timezone: string;
  readonly now: number;
}

/**
 * Returns the recurrence rule for a card that replaces a repeating task, or null if the task doesn't repeat or
 * its series has ended. As with the task, completing the card creates the next one.
 */
export function toCardRecurrence(
  task: StoredRecord,
  { sectionId, timezone, now }: TargetCard,
): Recurrence | null {
  const type = TYPES[String(task.data.repeatingMethod)];
  const dueDate = Number(task.data.dueDate);
  const alert = task.data.alert as RecordData | null;
  if (!type || !dueDate || !alert) return null;
  // Clients read a missing type as "never" too.
  const isEndless = (alert.repeatEndType ?? 'REPEAT_END_NEVER') === 'REPEAT_END_NEVER';
  const endsOn = isEndless ? null : Number(alert.repeatEndsOn);
  if (endsOn !== null && !(endsOn > now)) return null;

  const start = Number(alert.repeatStartsOn) || dueDate;
  const next = Number(alert.repeatNextOccurrence);
  const rule = Recurrence.parse({
    type,
    repeatEvery: Math.max(1, Math.trunc(Number(alert.repeatInterval) || 1)),
    ...getEnd(endsOn, alert, timezone),
    ...getDays(type, new TZDate(start, timezone), alert),
    timezone,
    trigger: { type: 'card_checked' },
    fieldsToDuplicate: ALL_CONTENT,
    createInSection: sectionId,
  });
  const dates = {
    start: toCardDate(start, timezone),
    dueDate: toCardDate(dueDate, timezone),
    nextDueDate: next > dueDate ? toCardDate(next, timezone) : null,
  };
  return continueSeries(dates, rule);
}

function getEnd(endsOn: number | null, alert: RecordData, timezone: string): RecordData {
  if (endsOn === null) return { terminationType: null };
  // For a series limited by count, the end is where one more occurrence would be.
  const isCounted = alert.repeatEndType === 'REPEAT_END_OCCURRENCES';
  const lastDay = addDays(new TZDate(endsOn, timezone), isCounted ? -1 : 0);
  return { terminationType: 'date', terminationDate: format(lastDay, 'yyyy-MM-dd') };
}

/** Returns the fields that only a weekly or a monthly rule has. */
function getDays(type: Recurrence['type'], start: Date, alert: RecordData): RecordData {
  const startDay = WEEKDAYS[getDay(start)];
  if (type === 'weekly') {
    const chosen = WEEKDAYS.filter((_, index) => String(alert.repeatDays ?? '')[index] === '1');
    return { daysOfWeek: chosen.length > 0 ? chosen : [startDay] };
  }
  if (type !== 'monthly') return {};
  const dayOfMonth = getDate(start);
  if (alert.repeatMonthType !== 'ON_DAY') return { repeatBy: { type: 'dayOfMonth', dayOfMonth } };
  const week = Math.ceil(dayOfMonth / 7);
  const dayOfWeekIndex = week > 4 ? LAST : week;
  return { repeatBy: { type: 'dayOfWeek', dayOfWeek: startDay, dayOfWeekIndex } };
}
