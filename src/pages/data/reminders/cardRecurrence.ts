import { addDays, addHours, addYears, isSameDay, lightFormat, set, startOfDay, startOfHour } from 'date-fns';
import { getSystemTimeZone } from '../../../i18n/timeZones/getSystemTimeZone';
import { type CardDateValue, cardDueDateFromString } from '../../../model/cards/cardDueDate';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { WeekdayShort } from '../../../model/enums/WeekdayShort';
import { UnreachableCaseError } from '../../../model/errors/UnreachableCaseError';
import type { CardRecurrence, CardRecurrenceRepeatBy } from '../../../model/records/CardRecurrence';
import { getDayIndexOfTaskAlertRepeatDaysByIsoWeekday } from '../../../model/tasks/repeatDays';
import { storageFormat } from '../filters/DateFilterValue';
import { calculateTaskAlertRepeatEndsOn } from './calculateTaskAlertRepeatEndsOn';

export type RecurrenceType = CardRecurrence['type'];
export type TerminationType = CardRecurrence['terminationType'];

export const TASK_REPEAT_METHOD: Record<RecurrenceType, TaskRepeatingMethod> = {
  daily: TaskRepeatingMethod.TASK_REPEAT_DAY,
  weekly: TaskRepeatingMethod.TASK_REPEAT_WEEK,
  monthly: TaskRepeatingMethod.TASK_REPEAT_MONTH,
  yearly: TaskRepeatingMethod.TASK_REPEAT_YEAR,
};

export const TASK_REPEAT_END_TYPE = {
  date: TaskAlertRepeatEndType.REPEAT_END_ON_DATE,
  occurrences: TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES,
};

export const TASK_REPEAT_MONTH_TYPE: Record<CardRecurrenceRepeatBy['type'], TaskAlertRepeatMonthType> = {
  dayOfMonth: TaskAlertRepeatMonthType.ON_DATE,
  dayOfWeek: TaskAlertRepeatMonthType.ON_DAY,
};

/**
 * Returns the start of a card's series: the due date if it has a time, 09:00 on that day if it has none, or
 * the next full hour if there is no due date.
 */
export function getDueDate(dueDate: CardDateValue | null, now = Date.now()): CardDateValue {
  if (dueDate?.hasTime) return dueDate;
  const date = dueDate
    ? set(dueDate.date, { hours: 9, minutes: 0, seconds: 0, milliseconds: 0 })
    : startOfHour(addHours(now, 1));
  return { date: date.getTime(), hasTime: true };
}

/**
 * Returns where a series begins whose time has just been chosen: later, if that time has passed today. A card that is
 * overdue since an earlier day stays overdue.
 */
export function skipPassedTime(
  dueDate: CardDateValue,
  type: RecurrenceType,
  now = Date.now(),
): CardDateValue {
  if (dueDate.date > now || !isSameDay(dueDate.date, now)) return dueDate;
  // Every day fits a yearly rule.
  const later = type === 'yearly' ? addYears(dueDate.date, 1) : addDays(dueDate.date, 1);
  return { ...dueDate, date: later.getTime() };
}

export interface RecurrenceEnd {
  readonly terminationType: TerminationType;
  readonly terminationDate: number | null;
  readonly occurrences: number;
}

interface RecurrenceSeries extends RecurrenceEnd {
  readonly dueDate: CardDateValue;
  readonly recurrenceType: RecurrenceType;
  readonly repeatInterval: number;
  readonly repeatBy: CardRecurrenceRepeatBy;
  readonly daysOfWeek: readonly WeekdayShort[];
  readonly now: number;
}

/** Returns the last day of the series, or null if it never ends. */
export function calculateTerminationDate(series: RecurrenceSeries): number | null {
  const { terminationType, recurrenceType, repeatBy, dueDate, now } = series;
  return calculateTaskAlertRepeatEndsOn({
    dueDate: dueDate.date,
    repeatStartsOn: dueDate.date,
    repeatingMethod: TASK_REPEAT_METHOD[recurrenceType],
    repeatInterval: series.repeatInterval,
    repeatMonthType: TASK_REPEAT_MONTH_TYPE[repeatBy.type],
    repeatDays: toAlertWeekdays(series.daysOfWeek),
    repeatEndType: terminationType
      ? TASK_REPEAT_END_TYPE[terminationType]
      : TaskAlertRepeatEndType.REPEAT_END_NEVER,
    repeatEndsAfterOccurrences: series.occurrences,
    repeatEndsOn: series.terminationDate,
    now,
  });
}

/** The date-fns pattern of the stored end date of a series. */
export const serverDateFormat = storageFormat;

/** Parses the stored end date of a series to the start of that day in local time. */
export function parseServerDate(text: string): number {
  return startOfDay(cardDueDateFromString(text).date).getTime();
}

export function getTermination({
  terminationType,
  terminationDate,
  occurrences,
}: RecurrenceEnd): Pick<CardRecurrence, 'terminationType' | 'terminationDate' | 'terminationOccurrences'> {
  switch (terminationType) {
    case null:
      return { terminationType };
    case 'occurrences':
      return { terminationType, terminationOccurrences: occurrences };
    case 'date':
      if (terminationDate === null)
        throw new Error('getTermination(): terminationDate is required when terminationType is "date"');
      return { terminationType, terminationDate: lightFormat(terminationDate, serverDateFormat) };
  }
}

interface RecurrenceEntry
  extends RecurrenceEnd,
    Pick<CardRecurrence, 'repeatEvery' | 'trigger' | 'fieldsToDuplicate' | 'type'> {
  readonly repeatBy: CardRecurrenceRepeatBy;
  readonly isoWeekStartDay: IsoWeekday;
  /** Must not be empty for a weekly rule. */
  readonly daysOfWeek: readonly WeekdayShort[];
  readonly createInSectionId: string;
}

/** Converts the editor's state into the recurrence rule that is stored on a card. */
export function createRecurrenceEntry(entry: RecurrenceEntry): CardRecurrence {
  const { type, repeatEvery, trigger, fieldsToDuplicate, repeatBy, daysOfWeek } = entry;
  const shared = {
    ...getTermination(entry),
    repeatEvery,
    trigger,
    fieldsToDuplicate,
    createInSection: entry.createInSectionId,
    timezone: getSystemTimeZone(),
  };
  switch (type) {
    case 'daily':
    case 'yearly':
      return { ...shared, type };
    case 'weekly':
      return { ...shared, type, weekStartOn: toWeekdayShort(entry.isoWeekStartDay), daysOfWeek };
    case 'monthly':
      return { ...shared, type, repeatBy };
    default:
      throw new UnreachableCaseError(type);
  }
}

export function toWeekdayShort(isoWeekday: IsoWeekday): WeekdayShort {
  return WeekdayShort[getDayIndexOfTaskAlertRepeatDaysByIsoWeekday(isoWeekday)] as WeekdayShort;
}

/** Encodes weekdays in the format of task reminders: seven "0" or "1" digits, Sunday first. */
export function toAlertWeekdays(daysOfWeek: readonly WeekdayShort[]): string {
  return WeekdayShort.map((day) => (daysOfWeek.includes(day) ? '1' : '0')).join('');
}

export function fromAlertWeekdays(repeatDays: string): WeekdayShort[] {
  return WeekdayShort.filter((_day, index) => repeatDays[index] === '1');
}
