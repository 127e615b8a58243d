import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import {
  type CardRecurrenceRepeatBy,
  LAST_WEEKDAY_OF_THE_MONTH,
} from '../../../../model/records/CardRecurrence';
import { getTermination, type RecurrenceEnd, toWeekdayShort } from '../../reminders/cardRecurrence';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { getNthWeekdayOfMonth, isLastWeekdayOfMonth } from './weeksOfMonth';

/** Returns the rules that the recurrence menu offers for an event, in order. Null stands for no repetition. */
export function createRecurrenceOptions(
  startDateTime: number,
  isoWeekStartDay: IsoWeekday,
): (CalendarEventRecurrence | null)[] {
  const start = new Date(startDateTime);
  const dayOfWeek = WeekdayShort[start.getDay()] as WeekdayShort;
  const shared = { repeatEvery: 1, terminationType: null, timezone: getSystemTimeZone() };
  const createMonthly = (repeatBy: CardRecurrenceRepeatBy) => ({
    ...shared,
    type: 'monthly' as const,
    repeatBy,
  });
  const onWeekday = (dayOfWeekIndex: number) =>
    createMonthly({ type: 'dayOfWeek', dayOfWeek, dayOfWeekIndex });
  const week = getNthWeekdayOfMonth(start);
  const isFifth = week === 5;
  return [
    null,
    { ...shared, type: 'daily' },
    { ...shared, type: 'weekly', daysOfWeek: [dayOfWeek], weekStartOn: toWeekdayShort(isoWeekStartDay) },
    createMonthly({ type: 'dayOfMonth', dayOfMonth: start.getDate() }),
    onWeekday(isFifth ? LAST_WEEKDAY_OF_THE_MONTH : week),
    ...(!isFifth && isLastWeekdayOfMonth(start) ? [onWeekday(LAST_WEEKDAY_OF_THE_MONTH)] : []),
    { ...shared, type: 'yearly' },
  ];
}

interface RecurrenceEntry extends RecurrenceEnd {
  readonly type: CalendarEventRecurrence['type'];
  readonly repeatEvery: number;
  readonly repeatBy: CardRecurrenceRepeatBy;
  readonly isoWeekStartDay: IsoWeekday;
  /** Must not be empty for a weekly rule. */
  readonly daysOfWeek: readonly WeekdayShort[];
}

/** Converts the state of the recurrence editor into the rule of an event. */
export function createEventRecurrence(entry: RecurrenceEntry): CalendarEventRecurrence {
  const { type, repeatEvery, repeatBy, daysOfWeek, isoWeekStartDay } = entry;
  const shared = { ...getTermination(entry), repeatEvery, timezone: getSystemTimeZone() };
  switch (type) {
    case 'weekly':
      return { ...shared, type, daysOfWeek, weekStartOn: toWeekdayShort(isoWeekStartDay) };
    case 'monthly':
      return { ...shared, type, repeatBy };
    default:
      return { ...shared, type };
  }
}
