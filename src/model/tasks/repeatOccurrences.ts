import {
  addDays,
  addMonths,
  addWeeks,
  addYears,
  differenceInCalendarDays,
  differenceInCalendarISOWeeks,
  differenceInCalendarMonths,
  differenceInCalendarYears,
  getDay,
  getDaysInMonth,
  setDate,
  startOfISOWeek,
  startOfMonth,
} from 'date-fns';
import { IsoWeekday } from '../enums/IsoWeekday';
import { TaskAlertRepeatMonthType } from '../enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../enums/TaskRepeatingMethod';
import { getWeekdayOrdinalInMonth, setHourOf } from '../utils/localTime';
import { getIsoWeekdayListByTaskAlertRepeatDays } from './repeatDays';

type RepeatUnit = Exclude<TaskRepeatingMethod, TaskRepeatingMethod.TASK_REPEAT_OFF>;

/**
 * A repeating series with no end. Each occurrence is computed from the start date, not from the previous
 * occurrence, so a series on the 31st or on 29 February returns to that day after a shorter month.
 */
export interface RepeatRule {
  readonly startsOn: number;
  readonly repeatingMethod: TaskRepeatingMethod;
  readonly repeatMonthType: TaskAlertRepeatMonthType | null;
  readonly interval: number;
  /** The weekdays of a weekly rule. Defaults to the weekday of the start date. */
  readonly repeatDays?: string | null;
}

const COUNT_UNITS: Record<RepeatUnit, (later: number, earlier: number) => number> = {
  [TaskRepeatingMethod.TASK_REPEAT_DAY]: differenceInCalendarDays,
  [TaskRepeatingMethod.TASK_REPEAT_WEEK]: differenceInCalendarISOWeeks,
  [TaskRepeatingMethod.TASK_REPEAT_MONTH]: differenceInCalendarMonths,
  [TaskRepeatingMethod.TASK_REPEAT_YEAR]: differenceInCalendarYears,
};

/**
 * Adds months and keeps the nth weekday, such as the second Tuesday. A fifth weekday becomes the last one.
 */
function addMonthsByWeekday(time: number, months: number): number {
  const month = addMonths(startOfMonth(time), months);
  const latest = setDate(month, Math.min(getWeekdayOrdinalInMonth(time) * 7, getDaysInMonth(month)));
  const daysBack = (getDay(latest) - getDay(time) + 7) % 7;
  return setHourOf(addDays(latest, -daysBack), time);
}

/** Adds days, weeks, months or years according to the rule, and keeps the local time of day. */
export function addRepeatUnits(
  time: number,
  units: number,
  { repeatingMethod, repeatMonthType }: Pick<RepeatRule, 'repeatingMethod' | 'repeatMonthType'>,
): number {
  switch (repeatingMethod) {
    case TaskRepeatingMethod.TASK_REPEAT_DAY:
      return addDays(time, units).getTime();
    case TaskRepeatingMethod.TASK_REPEAT_WEEK:
      return addWeeks(time, units).getTime();
    case TaskRepeatingMethod.TASK_REPEAT_MONTH:
      return repeatMonthType === TaskAlertRepeatMonthType.ON_DAY
        ? addMonthsByWeekday(time, units)
        : addMonths(time, units).getTime();
    case TaskRepeatingMethod.TASK_REPEAT_YEAR:
      return addYears(time, units).getTime();
    default:
      return Number.NaN;
  }
}

function getTimesAt(rule: RepeatRule, units: number): number[] {
  const { startsOn, repeatingMethod, repeatDays } = rule;
  if (repeatingMethod !== TaskRepeatingMethod.TASK_REPEAT_WEEK || repeatDays == null) {
    return [addRepeatUnits(startsOn, units, rule)];
  }
  const week = addWeeks(startOfISOWeek(startsOn), units);
  return getIsoWeekdayListByTaskAlertRepeatDays(repeatDays, IsoWeekday.MONDAY).map((isoWeekday) =>
    setHourOf(addDays(week, isoWeekday - 1), startsOn),
  );
}

/** Returns the first occurrence after both `time` and the start. The start itself is never returned. */
export function getNextOccurrence(rule: RepeatRule, time: number): number | null {
  const countUnits = COUNT_UNITS[rule.repeatingMethod as RepeatUnit];
  if (!countUnits) return null;
  const { startsOn, interval } = rule;
  const steps = Math.max(0, Math.floor(countUnits(time, startsOn) / interval));
  const times = [steps, steps + 1].flatMap((step) => getTimesAt(rule, step * interval));
  return times.find((occurrence) => occurrence > time && occurrence > startsOn) ?? null;
}
