import { setISODay } from 'date-fns';
import { getNarrowWeekdayPattern } from '../../../../i18n/formatting/getNarrowWeekdayPattern';
import { useI18n } from '../../../../i18n/useI18n';
import { classNames } from '../../utils/classNames';
import './DatePickerWeekdayHeader.css';

export interface DatePickerWeekdayHeaderProps {
  /** 1 (Monday) to 7 (Sunday). */
  isoWeekStartDay: number;
  theme?: 'default' | 'filter' | undefined;
}

/**
 * The row of short weekday names. It is hidden from screen readers because each day's label has the weekday.
 */
export function DatePickerWeekdayHeader({ isoWeekStartDay, theme }: DatePickerWeekdayHeaderProps) {
  const i18n = useI18n();
  const weekdays = Array.from({ length: 7 }, (_, index) =>
    setISODay(Date.now(), ((isoWeekStartDay + index - 1) % 7) + 1),
  );
  const pattern = getNarrowWeekdayPattern(i18n);
  return (
    <div
      className={classNames(
        'DatePickerWeekdayHeader',
        theme === 'filter' && 'DatePickerWeekdayHeader--filterTheme',
      )}
      aria-hidden
    >
      {weekdays.map((weekday) => (
        <span key={weekday.getDay()}>{i18n.formatDateAs(weekday, pattern)}</span>
      ))}
    </div>
  );
}
