/*
 * Draws two rows of date cells, a coarse unit above a finer one, for the days near the viewport.
 * The period picks the two units, and each row is built by stepping from one whole unit to the
 * next until the rendered days are covered. Each cell keeps two sets of dates: the unit's true
 * first and last date for its label, and a span cut to the timeline's range for its place and
 * width. The ruler is hidden from assistive technology.
 */
import {
  addDays,
  endOfMonth,
  endOfQuarter,
  endOfWeek,
  getQuarter,
  startOfMonth,
  startOfQuarter,
  startOfWeek,
} from 'date-fns';
import { memo, type ReactNode } from 'react';
import { getNarrowWeekdayPattern } from '../../../../i18n/formatting/getNarrowWeekdayPattern';
import { useI18n } from '../../../../i18n/useI18n';
import { toWeekOptions } from '../../../kit/pickers/date/toWeekOptions';
import { classNames } from '../../../kit/utils/classNames';
import type { CalendarPeriod } from '../../../widgets/calendarGrid/calendarPeriod';
import { type DaySpan, fromDayNumber, getWeekNumber, toDayNumber } from './timelineDays';
import './TimelineRuler.css';

type Unit = 'quarter' | 'month' | 'week' | 'day';

/**
 * The order matters: the last unit is the bottom row, the only one in which the current cell is
 * marked. Periods without an entry use the default rows.
 */
const ROWS: Partial<Record<CalendarPeriod, readonly Unit[]>> = {
  month: ['month', 'week'],
  quarter: ['quarter', 'month'],
};
const DEFAULT_ROWS: readonly Unit[] = ['week', 'day'];

interface TimelineRulerProps {
  period: CalendarPeriod;
  isoWeekStartDay: number;
  /**
   * Sets the zero point for cell positions and the limits at which cells are cut. It must be the
   * range that Timeline uses, or the cells would not line up with the bars.
   */
  range: DaySpan;
  /** The days to render. */
  rendered: DaySpan;
  dayWidth: number;
  today: number;
}

/** The two rows of dates above the tracks. */
export const TimelineRuler = memo(function TimelineRuler({
  period,
  isoWeekStartDay,
  range,
  rendered,
  dayWidth,
  today,
}: TimelineRulerProps) {
  const week = toWeekOptions(isoWeekStartDay);
  // Each function returns the first and the last date of the unit around a date, both inclusive.
  // The date-fns `endOf` functions give the last moment of the final day, not the start of the
  // next one.
  const bounds: Record<Unit, (date: Date) => [Date, Date]> = {
    quarter: (date) => [startOfQuarter(date), endOfQuarter(date)],
    month: (date) => [startOfMonth(date), endOfMonth(date)],
    week: (date) => [startOfWeek(date, week), endOfWeek(date, week)],
    day: (date) => [date, date],
  };
  // With rendered days 10 to 20 and weeks that start on days 8 and 15, this yields the cells 8–14
  // and 15–21. The next date is day 22, which is past 20, so the loop ends.
  const getCells = (unit: Unit) => {
    const cells: { first: Date; last: Date; span: DaySpan }[] = [];
    // May fall in the middle of a unit. The bounds then reach back to the unit's start, so the
    // first cell can begin before the rendered days.
    let date = fromDayNumber(rendered.first);
    while (toDayNumber(date) <= rendered.last) {
      const [first, last] = bounds[unit](date);
      // Cuts units that stick out of the range, which would otherwise be placed at a negative
      // offset or past the content's end. If the range starts on day 10, a week from 8 to 14 gets
      // the span 10–14, but its label still names day 8.
      const span = {
        first: Math.max(toDayNumber(first), range.first),
        last: Math.min(toDayNumber(last), range.last),
      };
      cells.push({ first, last, span });
      // The day after a unit's last day is always in the next unit, so the loop advances by at
      // least one day and ends.
      date = addDays(last, 1);
    }
    return cells;
  };
  const rows = ROWS[period] ?? DEFAULT_ROWS;
  return (
    <div className="TimelineRuler" aria-hidden>
      {rows.map((unit) => (
        <div key={unit} className="TimelineRuler__row">
          {getCells(unit).map(({ first, last, span }) => {
            // Both ends count, so the cell is still current on its last day.
            const isCurrent = unit === rows.at(-1) && span.first <= today && today <= span.last;
            return (
              <div
                key={span.first}
                className={classNames(
                  'TimelineRuler__cell',
                  `TimelineRuler__cell--${unit}`,
                  isCurrent && 'TimelineRuler__cell--isCurrent',
                )}
                style={{
                  insetInlineStart: (span.first - range.first) * dayWidth,
                  inlineSize: (span.last - span.first + 1) * dayWidth,
                }}
              >
                <span className="TimelineRuler__label">
                  <CellLabel
                    unit={unit}
                    period={period}
                    first={first}
                    last={last}
                    hasWeekday={dayWidth >= MIN_WIDTH_WITH_WEEKDAY}
                  />
                </span>
              </div>
            );
          })}
        </div>
      ))}
    </div>
  );
});

/** In pixels. In a narrower day, there is only room for the date. */
const MIN_WIDTH_WITH_WEEKDAY = 52;

interface CellLabelProps {
  unit: Unit;
  period: CalendarPeriod;
  first: Date;
  last: Date;
  /**
   * Only day cells use this. It depends on the width of a day, so it is the same for the whole
   * ruler.
   */
  hasWeekday: boolean;
}

/**
 * Quarters, months and days return early; what remains after them is the label of a week.
 */
function CellLabel({ unit, period, first, last, hasWeekday }: CellLabelProps): ReactNode {
  const i18n = useI18n();
  const { formatDateAs, momentParams } = i18n;
  // Taken from the first date. That is exact for quarters and months, which never cross into
  // another year; week and day labels show no year.
  const year = first.getFullYear();
  if (unit === 'quarter') {
    return (
      <>
        <b>Q{getQuarter(first)}</b> {year}
      </>
    );
  }
  if (unit === 'month') {
    // In the quarter period the row above already shows the year, so the month stands alone. In
    // the month period this is the top row and has to carry the year itself.
    const name = <b>{formatDateAs(first, momentParams.month)}</b>;
    return period === 'quarter' ? (
      name
    ) : (
      <>
        {name} {year}
      </>
    );
  }
  if (unit === 'day') {
    if (!hasWeekday) return formatDateAs(first, momentParams.dayShort);
    // The two-week period uses the narrow weekday pattern, while other periods with a day row use
    // the short one.
    const weekday = period === 'two_weeks' ? getNarrowWeekdayPattern(i18n) : momentParams.weekdayShort;
    return (
      <>
        <b>{formatDateAs(first, weekday)}</b> {formatDateAs(first, momentParams.dayShort)}
      </>
    );
  }
  const month = period === 'month' ? momentParams.monthShort : momentParams.month;
  // A week within one month names that month once, before its first day. One from 30 March to 5
  // April names both months, since the second day would otherwise seem to belong to March.
  const [firstDay, lastDay] = [first, last].map((date) => formatDateAs(date, momentParams.dayShort));
  return (
    <>
      <span>
        <b>{formatDateAs(first, month)}</b> {firstDay} -{' '}
        {first.getMonth() !== last.getMonth() && (
          <>
            <b>{formatDateAs(last, month)}</b>{' '}
          </>
        )}
        {lastDay}
      </span>
      <span>W{getWeekNumber(first)}</span>
    </>
  );
}
