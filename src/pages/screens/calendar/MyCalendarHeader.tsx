import { isSameDay } from 'date-fns';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../../kit/utils/classNames';
import './MyCalendarHeader.css';

interface MyCalendarHeaderProps {
  days: readonly number[];
  now: number;
  /** A month has only the weekdays above it. */
  isMonth: boolean;
  onDayClick: (day: number) => void;
}

/** The names of the shown days. */
export function MyCalendarHeader({ days, now, isMonth, onDayClick }: MyCalendarHeaderProps) {
  const { locale } = useI18n();
  const weekday = new Intl.DateTimeFormat(locale, { weekday: 'short' });
  const date = new Intl.DateTimeFormat(locale, { day: 'numeric' });
  const full = new Intl.DateTimeFormat(locale, { dateStyle: 'full' });
  return (
    <div
      className={classNames('MyCalendarHeader', isMonth && 'MyCalendarHeader--isMonth')}
      style={{ '--days': days.length } as CSSProperties}
    >
      {!isMonth && <span />}
      {days.map((day) =>
        isMonth ? (
          <span key={day}>{weekday.format(day)}</span>
        ) : (
          <button
            key={day}
            type="button"
            className={classNames(isSameDay(day, now) && 'MyCalendarHeader__today')}
            aria-label={full.format(day)}
            aria-current={isSameDay(day, now) ? 'date' : undefined}
            onClick={() => onDayClick(day)}
          >
            {weekday.format(day)}
            <b>{date.format(day)}</b>
          </button>
        ),
      )}
    </div>
  );
}
