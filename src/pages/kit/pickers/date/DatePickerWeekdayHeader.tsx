import moment from 'moment';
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
  const { locale, momentParams } = useI18n();
  const weekdays = Array.from({ length: 7 }, (_, index) =>
    moment()
      .locale(locale)
      .isoWeekday(((isoWeekStartDay + index - 1) % 7) + 1),
  );
  return (
    <div
      className={classNames(
        'DatePickerWeekdayHeader',
        theme === 'filter' && 'DatePickerWeekdayHeader--filterTheme',
      )}
      aria-hidden
    >
      {weekdays.map((weekday) => (
        <span key={weekday.isoWeekday()}>{weekday.format(momentParams.weekdayShort)}</span>
      ))}
    </div>
  );
}
