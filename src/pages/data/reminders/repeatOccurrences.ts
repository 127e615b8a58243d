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
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { getWeekdayOrdinalInMonth, setHourOf } from '../tasks/localDates';
import { getIsoWeekdayListByTaskAlertRepeatDays } from './repeatDays';

type RepeatUnit = Exclude<TaskRepeatingMethod, TaskRepeatingMethod.TASK_REPEAT_OFF>;

/** A series without end. Each occurrence is counted from the start, so that a 31st or a leap day comes back. */
export interface RepeatRule {
  readonly startsOn: number;
  readonly repeatingMethod: TaskRepeatingMethod;
  readonly repeatMonthType: TaskAlertRepeatMonthType | null;
  readonly interval: number;
  /** For weeks: which weekdays. None: that of the start. */
  readonly repeatDays?: string | null;
}

const COUNT_UNITS: Record<RepeatUnit, (later: number, earlier: number) => number> = {
  [TaskRepeatingMethod.TASK_REPEAT_DAY]: differenceInCalendarDays,
  [TaskRepeatingMethod.TASK_REPEAT_WEEK]: differenceInCalendarISOWeeks,
  [TaskRepeatingMethod.TASK_REPEAT_MONTH]: differenceInCalendarMonths,
  [TaskRepeatingMethod.TASK_REPEAT_YEAR]: differenceInCalendarYears,
};

/** The same weekday of the same week of another month; a fifth one is the last. */
function addMonthsByWeekday(time: number, months: number): number {
  const month = addMonths(startOfMonth(time), months);
  const latest = setDate(month, Math.min(getWeekdayOrdinalInMonth(time) * 7, getDaysInMonth(month)));
  const daysBack = (getDay(latest) - getDay(time) + 7) % 7;
  return setHourOf(addDays(latest, -daysBack), time);
}

/** Moves a time by units of its rule, at the same clock time. */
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

/** The first occurrence after both the time and the start, which itself is none. */
export function getNextOccurrence(rule: RepeatRule, time: number): number | null {
  const countUnits = COUNT_UNITS[rule.repeatingMethod as RepeatUnit];
  if (!countUnits) return null;
  const { startsOn, interval } = rule;
  const steps = Math.max(0, Math.floor(countUnits(time, startsOn) / interval));
  const times = [steps, steps + 1].flatMap((step) => getTimesAt(rule, step * interval));
  return times.find((occurrence) => occurrence > time && occurrence > startsOn) ?? null;
}
