import type { KeyboardEvent, ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { classNames } from '../../utils/classNames';
import './DateTimePicker2Day.css';

export interface DayKeyDown {
  event: KeyboardEvent<HTMLButtonElement>;
  element: HTMLButtonElement;
  year: number;
  month: number;
  date: number;
}

export interface DateTimePicker2DayProps {
  year: number;
  /** 0 to 11. */
  month: number;
  date: number;
  /** Passed to `onClick`. */
  timestamp: number;
  children?: ReactNode;
  isSelected?: boolean | undefined;
  isCurrentMonth?: boolean | undefined;
  isToday?: boolean | undefined;
  isInRange?: boolean | undefined;
  isRangeEdgeStart?: boolean | undefined;
  isRangeEdgeEnd?: boolean | undefined;
  /** True for the hovered day while the range has no end yet. */
  isPotentialEdgeEnd?: boolean | undefined;
  disabled?: boolean | undefined;
  /** The day is dimmed and can't be picked, but the focus can still move to it. */
  readonly?: boolean | undefined;
  /** Sets `data-day`, which is used to focus this day after the calendar changes its month or week. */
  domDataKey?: string | undefined;
  tabIndex?: number | undefined;
  onClick?: ((timestamp: number) => void) | undefined;
  onKeyDown?: ((key: DayKeyDown) => void) | undefined;
  onFocus?: (() => void) | undefined;
  onBlur?: (() => void) | undefined;
  onMouseEnter?: (() => void) | undefined;
  onMouseLeave?: (() => void) | undefined;
  /** In the filter theme, a disabled day is dimmed but still clickable. */
  theme?: 'default' | 'filter' | undefined;
  betterVisibleSelected?: boolean | undefined;
}

export function DateTimePicker2Day({
  year,
  month,
  date,
  timestamp,
  children = date,
  isSelected = false,
  isCurrentMonth = true,
  isToday = false,
  isInRange = false,
  isRangeEdgeStart = false,
  isRangeEdgeEnd = false,
  isPotentialEdgeEnd = false,
  disabled = false,
  readonly = false,
  domDataKey,
  tabIndex,
  onClick,
  onKeyDown,
  onFocus,
  onBlur,
  onMouseEnter,
  onMouseLeave,
  theme = 'default',
  betterVisibleSelected = false,
}: DateTimePicker2DayProps) {
  const { formatDateAs } = useI18n();
  return (
    <button
      type="button"
      className={classNames(
        'DateTimePicker2Day',
        !isCurrentMonth && 'DateTimePicker2Day--otherMonth',
        disabled && 'DateTimePicker2Day--disabled',
        isInRange && 'DateTimePicker2Day--inRange',
        isRangeEdgeStart && 'DateTimePicker2Day--rangeStart',
        isRangeEdgeEnd && 'DateTimePicker2Day--rangeEnd',
        isPotentialEdgeEnd && 'DateTimePicker2Day--potentialEnd',
        betterVisibleSelected && 'DateTimePicker2Day--betterVisibleSelected',
      )}
      data-day={domDataKey}
      aria-label={formatDateAs([year, month, date], 'dddd, LL')}
      aria-pressed={isSelected || isRangeEdgeStart || isRangeEdgeEnd}
      aria-current={isToday ? 'date' : undefined}
      disabled={disabled && theme === 'default'}
      aria-disabled={readonly || undefined}
      tabIndex={tabIndex}
      onClick={onClick && (() => onClick(timestamp))}
      onKeyDown={
        onKeyDown && !disabled
          ? (event) => onKeyDown({ event, element: event.currentTarget, year, month, date })
          : undefined
      }
      onFocus={onFocus}
      onBlur={onBlur}
      onMouseEnter={onMouseEnter}
      onMouseLeave={onMouseLeave}
    >
      {children}
    </button>
  );
}
