import moment from 'moment';
import { useI18n } from '../../../../i18n/useI18n';
import { classNames } from '../../utils/classNames';
import './DatePickerWeekdayHeader.css';

/** Longer names, such as the Arabic and Thai ones, don't fit in a column. */
const MAX_NAME_LENGTH = 4;
const NARROW_WEEKDAY_FORMAT = 'dd';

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
  const isFitting = weekdays.every((day) => day.format(momentParams.weekdayShort).length <= MAX_NAME_LENGTH);
  const format = isFitting ? momentParams.weekdayShort : NARROW_WEEKDAY_FORMAT;
  return (
    <div
      className={classNames(
        'DatePickerWeekdayHeader',
        theme === 'filter' && 'DatePickerWeekdayHeader--filterTheme',
      )}
      aria-hidden
    >
      {weekdays.map((weekday) => (
        <span key={weekday.isoWeekday()}>{weekday.format(format)}</span>
      ))}
    </div>
  );
}
