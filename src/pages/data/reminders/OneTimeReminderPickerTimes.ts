/*
 * Computes the reminder picker's preset times from the current time, and tells whether a due date
 * equals one of them. The checks rebuild the presets for the given time and compare exact
 * timestamps, so both sides must use the same rounding.
 */
import { addDays, addHours, getHours, set, startOfHour } from 'date-fns';
import { DEFAULT_WEEK_START_DAY, type IsoWeekday } from '../../../model/enums/IsoWeekday';
import { getNextWeek } from '../tasks/localDates';

interface Options {
  now: number;
  isoWeekStartDay: IsoWeekday;
}

/**
 * Works in the device's time zone.
 */
function atHour(day: Date | number, hours: number): number {
  return set(day, { hours, minutes: 0, seconds: 0, milliseconds: 0 }).getTime();
}

/** When a reminder for a whole day rings. */
export const getMorning = (day: Date | number): number => atHour(day, 9);

/** The preset times that the reminder picker offers. */
export class OneTimeReminderPickerTimes {
  readonly laterTodayTimestamp: number;
  readonly thisEveningTimestamp: number;
  readonly tomorrowTimestamp: number;
  readonly nextWeekTimestamp: number;
  readonly somedayTimestamp = null;
  readonly isLaterTodayVisible: boolean;
  readonly isThisEveningVisible: boolean;

  constructor({ now, isoWeekStartDay }: Options) {
    // At 14:40 this gives 17:00, as 17:40 is rounded down.
    this.laterTodayTimestamp = startOfHour(addHours(now, 3)).getTime();
    this.thisEveningTimestamp = atHour(now, 18);
    this.tomorrowTimestamp = getMorning(addDays(now, 1));
    this.nextWeekTimestamp = getMorning(getNextWeek(now, isoWeekStartDay));
    // From 15:00 on, three hours later would be 18:00 or after, which would duplicate or pass the
    // evening preset.
    this.isLaterTodayVisible = getHours(now) < 15;
    this.isThisEveningVisible = getHours(now) < 18;
    Object.freeze(this);
  }
}

type Preset = 'laterTodayTimestamp' | 'thisEveningTimestamp' | 'tomorrowTimestamp';

/**
 * The week's start day affects only the next week preset, so a default is enough here. The answer
 * can change with time: a due date of 13:00 is "later today" at 10:20, but not at 11:05, when that
 * preset is 14:00.
 */
function isPreset(preset: Preset) {
  return (dueDate: number | null, now: number): boolean =>
    dueDate === new OneTimeReminderPickerTimes({ now, isoWeekStartDay: DEFAULT_WEEK_START_DAY })[preset];
}

export const isDueDateLaterToday = isPreset('laterTodayTimestamp');
export const isDueDateThisEvening = isPreset('thisEveningTimestamp');
export const isDueDateTomorrow = isPreset('tomorrowTimestamp');

export function isDueDateNextWeek(dueDate: number | null, isoWeekStartDay: IsoWeekday, now: number): boolean {
  return dueDate === new OneTimeReminderPickerTimes({ now, isoWeekStartDay }).nextWeekTimestamp;
}
