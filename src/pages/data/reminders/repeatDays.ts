import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { getNextIsoWeekday } from '../tasks/localDates';

/** Where a repeat rule's seven digits, Sunday first, hold that weekday. */
export function getDayIndexOfTaskAlertRepeatDaysByIsoWeekday(isoWeekday: IsoWeekday): number {
  return isoWeekday % 7;
}

/** The weekdays that are on, in the order of a week that starts with the given one. */
export function getIsoWeekdayListByTaskAlertRepeatDays(
  repeatDays: string,
  firstIsoWeekday: IsoWeekday,
): IsoWeekday[] {
  const week = [firstIsoWeekday];
  while (week.length < 7) week.push(getNextIsoWeekday(week.at(-1) as IsoWeekday));
  return week.filter((day) => repeatDays[getDayIndexOfTaskAlertRepeatDaysByIsoWeekday(day)] === '1');
}

export function createRepeatDays(isoWeekdays: readonly IsoWeekday[]): string {
  const days = isoWeekdays.map(getDayIndexOfTaskAlertRepeatDaysByIsoWeekday);
  return Array.from({ length: 7 }, (_, index) => (days.includes(index) ? '1' : '0')).join('');
}
