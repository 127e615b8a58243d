import type { IsoWeekday } from '../enums/IsoWeekday';
import { getNextIsoWeekday } from '../utils/localTime';

/** Returns the weekday's index in `repeatDays`, a string of seven digits that starts with Sunday. */
export function getDayIndexOfTaskAlertRepeatDaysByIsoWeekday(isoWeekday: IsoWeekday): number {
  return isoWeekday % 7;
}

/** Returns the enabled weekdays, ordered for a week that starts on `firstIsoWeekday`. */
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
