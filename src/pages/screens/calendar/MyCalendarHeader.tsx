/*
 * Renders one cell above each shown day. Above a month the cells are plain weekday names,
 * otherwise they are buttons that pass their day to `onDayClick`.
 */
import { isSameDay } from 'date-fns';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../../kit/utils/classNames';
import { formatCalendarDay } from '../../widgets/calendarGrid/dateFormats';
import './MyCalendarHeader.css';

interface MyCalendarHeaderProps {
  /**
   * Timestamps that also serve as React keys, so no two may be equal.
   */
  days: readonly number[];
  /**
   * Can be any moment of today, since it is compared by calendar day.
   */
  now: number;
  /** A month has only the weekdays above it. */
  isMonth: boolean;
  onDayClick: (day: number) => void;
}

/** The names of the shown days. */
export function MyCalendarHeader({ days, now, isMonth, onDayClick }: MyCalendarHeaderProps) {
  const { locale } = useI18n();
  // Outside the month an empty span precedes the days: for seven days, `--days` is 7 but the
  // element has eight children.
  return (
    <div
      className={classNames('MyCalendarHeader', isMonth && 'MyCalendarHeader--isMonth')}
      style={{ '--days': days.length } as CSSProperties}
    >
      {!isMonth && <span />}
      {days.map((day) =>
        isMonth ? (
          <span key={day}>{formatCalendarDay(locale, 'weekday', day)}</span>
        ) : (
          <button
            key={day}
            type="button"
            className={classNames(isSameDay(day, now) && 'MyCalendarHeader__today')}
            aria-current={isSameDay(day, now) ? 'date' : undefined}
            onClick={() => onDayClick(day)}
          >
            {`${formatCalendarDay(locale, 'weekday', day)} `}
            <b>{formatCalendarDay(locale, 'day', day)}</b>
            <span className="u-visually-hidden"> {formatCalendarDay(locale, 'month', day)}</span>
          </button>
        ),
      )}
    </div>
  );
}
