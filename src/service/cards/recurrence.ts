import { TZDate } from '@date-fns/tz';
import { addDays, addMonths, addWeeks, addYears, format, getDaysInMonth, startOfWeek } from 'date-fns';
import { z } from 'zod';
import { id } from '../kinds/RecordKind';

const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
const Weekday = z.enum(WEEKDAYS);

const shared = {
  repeatEvery: z.number().int().min(1),
  terminationType: z.enum(['date', 'occurrences']).nullable(),
  /** The last day, as "yyyy-MM-dd". */
  terminationDate: z.string().optional(),
  /** This one included. */
  terminationOccurrences: z.number().int().optional(),
  timezone: z.string(),
  trigger: z.discriminatedUnion('type', [
    z.object({ type: z.enum(['card_due', 'card_checked', 'card_archived']) }),
    z.object({ type: z.literal('card_moved_sections'), sectionId: z.array(id) }),
    z.object({ type: z.literal('card_tag_added'), tagId: z.array(id) }),
  ]),
  fieldsToDuplicate: z.record(z.string(), z.boolean()),
  createInSection: id,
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
      // -1 is the last one of the month.
      z.object({ type: z.literal('dayOfMonth'), dayOfMonth: z.number().int().min(-1).max(31) }),
      z.object({
        type: z.literal('dayOfWeek'),
        dayOfWeek: Weekday,
        dayOfWeekIndex: z.literal([1, 2, 3, 4, -1]),
      }),
    ]),
  }),
]);
export type Recurrence = z.output<typeof Recurrence>;

/** The first date from the given one on that fits the rule, in the same form; null when the series ends before it. */
export function findFirstOccurrence(dueDate: string, rule: Recurrence): string | null {
  return occurrenceText(dueDate, rule, (day) => firstDay(day, rule));
}

export function findNextOccurrence(dueDate: string, rule: Recurrence): string | null {
  if (rule.terminationType === 'occurrences' && (rule.terminationOccurrences ?? 1) <= 1) return null;
  return occurrenceText(dueDate, rule, (day) => nextDay(day, rule));
}

/** Days are those of the rule's time zone, and so is the time of day that is kept. */
function occurrenceText(dueDate: string, rule: Recurrence, find: (day: TZDate) => Date): string | null {
  const hasTime = dueDate.includes('T');
  const day = hasTime
    ? new TZDate(Date.parse(`${dueDate.replace('Z', '')}Z`), rule.timezone)
    : new TZDate(`${dueDate}T00:00:00`, rule.timezone);
  const found = find(day);
  const text = format(found, 'yyyy-MM-dd');
  if (rule.terminationType === 'date' && rule.terminationDate && text > rule.terminationDate) return null;
  if (!hasTime) return text;
  return new Date(found.getTime()).toISOString().slice(0, 16) + (dueDate.endsWith('Z') ? 'Z' : '');
}

function firstDay(day: TZDate, rule: Recurrence): Date {
  if (rule.type === 'weekly') return nextWeekday(day, rule);
  if (rule.type !== 'monthly') return day;
  const inThisMonth = dayInMonth(day, rule);
  return inThisMonth >= day ? inThisMonth : dayInMonth(addMonths(firstOfMonth(day), 1), rule);
}

function nextDay(day: TZDate, rule: Recurrence): Date {
  switch (rule.type) {
    case 'daily':
      return addDays(day, rule.repeatEvery);
    case 'yearly':
      return addYears(day, rule.repeatEvery);
    case 'monthly':
      return dayInMonth(addMonths(firstOfMonth(day), rule.repeatEvery), rule);
    case 'weekly': {
      const weekStartsOn = WEEKDAYS.indexOf(rule.weekStartOn) as 0;
      const week = (date: Date) => startOfWeek(date, { weekStartsOn }).getTime();
      const next = nextWeekday(addDays(day, 1), rule);
      if (week(next) === week(day)) return next;
      // Back to the first day of this week, at the same time of day.
      const start = addDays(day, -((day.getDay() - weekStartsOn + 7) % 7));
      return nextWeekday(addWeeks(start, rule.repeatEvery), rule);
    }
  }
}

/** The day itself counts. */
function nextWeekday(day: Date, { daysOfWeek }: Recurrence & { type: 'weekly' }): Date {
  const days = daysOfWeek.map((name) => (WEEKDAYS.indexOf(name) - day.getDay() + 7) % 7);
  return addDays(day, Math.min(...days));
}

function firstOfMonth(day: Date): Date {
  return addDays(day, 1 - day.getDate());
}

/** A month that is too short has it on its last day. */
function dayInMonth(day: Date, { repeatBy }: Recurrence & { type: 'monthly' }): Date {
  const first = firstOfMonth(day);
  const length = getDaysInMonth(day);
  if (repeatBy.type === 'dayOfMonth') {
    const date = repeatBy.dayOfMonth === -1 ? length : Math.min(repeatBy.dayOfMonth, length);
    return addDays(first, date - 1);
  }
  const offset = (WEEKDAYS.indexOf(repeatBy.dayOfWeek) - first.getDay() + 7) % 7;
  const weeks =
    repeatBy.dayOfWeekIndex === -1 ? Math.floor((length - 1 - offset) / 7) : repeatBy.dayOfWeekIndex - 1;
  return addDays(first, offset + 7 * weeks);
}
