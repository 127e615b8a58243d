import { addDays, addMonths, isSameMonth, isSameWeek, startOfMonth, startOfWeek } from 'date-fns';
import { toWeekOptions } from './toWeekOptions';

/** The visible month or week. It can change independently of the selected day. */
export interface DatePickerView {
  isWeeklyView: boolean;
  /** Any day within the visible month or week. */
  day: Date | number;
}

export function getFirstVisibleDay({ isWeeklyView, day }: DatePickerView, isoWeekStartDay: number): Date {
  return isWeeklyView ? startOfWeek(day, toWeekOptions(isoWeekStartDay)) : startOfMonth(day);
}

export function getAdjacentView(
  view: DatePickerView,
  isoWeekStartDay: number,
  direction: 1 | -1,
): DatePickerView {
  const start = getFirstVisibleDay(view, isoWeekStartDay);
  return { ...view, day: view.isWeeklyView ? addDays(start, 7 * direction) : addMonths(start, direction) };
}

/** Switches between the week and month views. If the selected day was visible, it stays visible. */
export function toggleWeekAndMonth(
  view: DatePickerView,
  isoWeekStartDay: number,
  selected: Date | number,
): DatePickerView {
  const start = getFirstVisibleDay(view, isoWeekStartDay);
  const isSelectedShown = view.isWeeklyView
    ? isSameWeek(selected, start, toWeekOptions(isoWeekStartDay))
    : isSameMonth(selected, start);
  return { isWeeklyView: !view.isWeeklyView, day: isSelectedShown ? selected : start };
}
