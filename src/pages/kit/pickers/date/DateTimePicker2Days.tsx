import {
  addDays,
  differenceInCalendarDays,
  isBefore,
  isSameDay,
  isSameMonth,
  startOfDay,
  subMonths,
} from 'date-fns';
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { Direction } from '../../../../i18n/locale/getLocaleDirection';
import { useI18n } from '../../../../i18n/useI18n';
import { isEditingKey } from '../../focus/watchTyping';
import { classNames } from '../../utils/classNames';
import type { CalendarDay } from './CalendarDay';
import { CalendarMonthGrid } from './CalendarMonthGrid';
import { CalendarWeekGrid } from './CalendarWeekGrid';
import { DateTimePicker2Day, type DayKeyDown } from './DateTimePicker2Day';
import { getDayRangeFlags, type RangeTimestamps } from './dayRange';
import { parseTypedDate } from './parseTypedDate';
import './DateTimePicker2Days.css';

export interface DayAppearanceProps {
  /** Returns the content of a day. Defaults to the day of the month. */
  renderDayContent?:
    | ((year: number, month: number, date: number, isSelected: boolean) => ReactNode)
    | undefined;
  rowDensity?: 'none' | 'comfortable' | undefined;
  theme?: 'default' | 'filter' | undefined;
  betterVisibleSelected?: boolean | undefined;
  /** Marks no day as selected, for a date that hasn't been chosen yet. `timestamp` then only says where to begin. */
  isEmpty?: boolean | undefined;
}

interface DateTimePicker2DaysProps extends DayAppearanceProps {
  /** The first day of the visible week, or of the visible month. */
  firstDay: Date;
  isWeeklyView: boolean;
  isoWeekStartDay: number;
  label: string;
  timestamp: number;
  /** Days before this one are disabled. */
  minDay: number | null;
  range: RangeTimestamps | null;
  readonly: boolean;
  /** Whether a popover or dialog with the calendar begins at the selected day, not at the controls above it. */
  isFocusedFirst: boolean;
  onPick: (timestamp: number) => void;
  /** Called when an arrow key or a typed date moves the focus, so that the parent shows the period that contains the day. */
  onShowDay: (day: Date) => void;
}

function getDayKey(day: Date): string {
  return `${day.getFullYear()}-${day.getMonth()}-${day.getDate()}`;
}

function getStep(key: string, direction: Direction, isWeeklyView: boolean): number {
  const forward = direction === 'rtl' ? -1 : 1;
  if (key === 'ArrowRight') return forward;
  if (key === 'ArrowLeft') return -forward;
  if (isWeeklyView) return 0;
  if (key === 'ArrowDown') return 7;
  return key === 'ArrowUp' ? -7 : 0;
}

export function DateTimePicker2Days({
  firstDay,
  isWeeklyView,
  isoWeekStartDay,
  label,
  timestamp,
  minDay,
  range,
  readonly,
  isFocusedFirst,
  onPick,
  onShowDay,
  renderDayContent,
  rowDensity,
  theme = 'default',
  betterVisibleSelected,
  isEmpty = false,
}: DateTimePicker2DaysProps) {
  const { direction, locale, momentParams } = useI18n();
  const rootRef = useRef<HTMLDivElement>(null);
  /** What has been typed or pasted on a day. Null if Enter may take the focused day whatever was typed before. */
  const typedText = useRef<string | null>(null);
  const [isDayFocused, setIsDayFocused] = useState(false);
  const [hoveredDay, setHoveredDay] = useState<number | null>(null);

  const isDisabled = (day: Date) => minDay !== null && isBefore(day, startOfDay(minDay));
  const canFocus = (day: Date) => theme === 'filter' || !isDisabled(day);
  const daysFromFirst = differenceInCalendarDays(timestamp, firstDay);
  const isSelectedShown = isWeeklyView
    ? daysFromFirst >= 0 && daysFromFirst < 7
    : isSameMonth(timestamp, firstDay);
  const firstChoice = isSelectedShown ? timestamp : firstDay;
  const entryDay = canFocus(new Date(firstChoice)) || minDay === null ? firstChoice : minDay;

  const focusDay = (day: Date) => {
    // Render synchronously, because the day's button may not exist until the period changes.
    flushSync(() => onShowDay(day));
    rootRef.current?.querySelector<HTMLElement>(`[data-day="${getDayKey(day)}"]`)?.focus();
  };

  const moveFocus = ({ event, year, month, date }: DayKeyDown) => {
    if (event.altKey || event.ctrlKey || event.shiftKey || event.metaKey) return;
    const step = getStep(event.key, direction, isWeeklyView);
    if (step === 0) return;
    event.preventDefault();
    typedText.current = null;
    const focused = new Date(year, month, date);
    const target = addDays(focused, step);
    const isSameWeekdayElsewhere = Math.abs(step) === 7 && !isSameMonth(target, focused);
    if (isSameWeekdayElsewhere || !canFocus(target)) return;
    focusDay(target);
  };

  const findTypedDay = (text: string): Date | null => {
    // A number alone is a day of the visible month. A day and a month are meant in the year in which they are nearest.
    const earliest = text.trim().length <= 2 ? firstDay : subMonths(Date.now(), 6);
    const day = parseTypedDate(text, {
      patterns: momentParams.dateTextFieldFormatters,
      locale,
      now: Math.max(minDay ?? 0, earliest.getTime()),
      isUpcoming: true,
    });
    return day && !isDisabled(day) ? day : null;
  };
  const changeTypedText = (text: string | null) => {
    const day = text && findTypedDay(text);
    if (day) focusDay(day);
    // Moving the focus has reset it.
    typedText.current = text;
  };
  const handleTyping = (event: KeyboardEvent) => {
    const { key, nativeEvent } = event;
    const text = typedText.current;
    if (key === 'Enter' && text !== null) {
      const isDay = findTypedDay(text) !== null;
      // Enter would take the focused day, which isn't the one that was meant. The next key begins a new date.
      if (!isDay) event.preventDefault();
      typedText.current = isDay ? null : '';
    } else if (key === 'Backspace' && text) {
      changeTypedText(text.slice(0, -1) || null);
    } else if (key.length === 1 && isEditingKey(nativeEvent) && (text !== null || key !== ' ')) {
      // Without a text, the space bar presses the day.
      event.preventDefault();
      changeTypedText((text ?? '') + key);
    }
  };

  const renderDay = ({ year, month, date, isCurrentMonth }: CalendarDay) => {
    const day = new Date(year, month, date);
    const dayTimestamp = new Date(timestamp).setFullYear(year, month, date);
    const isSelected = !range && !isEmpty && isSameDay(day, timestamp);
    const markHovered = () => setHoveredDay(dayTimestamp);
    return (
      <DateTimePicker2Day
        year={year}
        month={month}
        date={date}
        timestamp={dayTimestamp}
        isSelected={isSelected}
        isCurrentMonth={isCurrentMonth}
        isToday={isSameDay(day, Date.now())}
        {...(range && getDayRangeFlags(range, hoveredDay, dayTimestamp))}
        disabled={isDisabled(day)}
        readonly={readonly}
        domDataKey={getDayKey(day)}
        tabIndex={!isDayFocused && isSameDay(day, entryDay) ? 0 : -1}
        onClick={onPick}
        onKeyDown={moveFocus}
        onFocus={() => {
          setIsDayFocused(true);
          if (range) markHovered();
        }}
        onBlur={() => setIsDayFocused(false)}
        onMouseEnter={range ? markHovered : undefined}
        onMouseLeave={range ? () => setHoveredDay(null) : undefined}
        theme={theme}
        betterVisibleSelected={betterVisibleSelected}
      >
        {renderDayContent?.(year, month, date, isSelected) ?? date}
      </DateTimePicker2Day>
    );
  };

  const gridProps = {
    year: firstDay.getFullYear(),
    month: firstDay.getMonth(),
    renderDay,
    rowDensity,
    'aria-label': label,
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: handles events bubbling from the days
    <div
      ref={rootRef}
      className={classNames('DateTimePicker2Days', !isWeeklyView && 'DateTimePicker2Days--month')}
      data-autofocus-inside={isFocusedFirst || undefined}
      onKeyDown={handleTyping}
      onPaste={(event) => {
        event.preventDefault();
        changeTypedText(event.clipboardData.getData('text/plain'));
      }}
      onBlur={({ target }) => {
        // When the whole window loses the focus, the day remains the active element.
        if (target !== document.activeElement) typedText.current = null;
      }}
    >
      {isWeeklyView ? (
        <CalendarWeekGrid {...gridProps} date={firstDay.getDate()} />
      ) : (
        <CalendarMonthGrid {...gridProps} isoWeekStartDay={isoWeekStartDay} theme={theme} />
      )}
    </div>
  );
}
