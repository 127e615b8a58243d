/*
 * Draws the bar over a calendar or timeline of a board: a period select, then the caller's extra
 * content, a button that jumps to today, the shown range as text, and the caller's navigation
 * buttons. It keeps no state of its own about the period or the date. Choices go out through
 * `onPeriodChange` and `onDateSelected`, and the bar changes once the caller passes new props. The
 * text and the today button both follow from those props, so `startDate`, `dateRange` and `period`
 * have to be updated together.
 */
import { endOfQuarter, isWithinInterval, startOfQuarter } from 'date-fns';
import type { ReactNode } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { type I18nFormats, useI18n } from '../../../i18n/useI18n';
import { AnimatedInOut } from '../../kit/animation/AnimatedInOut';
import { BareButton } from '../../kit/buttons/BareButton';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { useNow2 } from '../../kit/hooks/useNow2';
import { classNames } from '../../kit/utils/classNames';
import type { CalendarPeriod, DateRange } from '../calendarGrid/calendarPeriod';
import { ToolbarSelect } from './ToolbarSelect';
import './CalendarToolbar.css';

interface PeriodOption {
  readonly value: CalendarPeriod;
  readonly label: MessageId;
}

const calendarOptions: readonly PeriodOption[] = [
  { value: 'month', label: '_.month' },
  { value: 'week', label: '_.week' },
];
const timelineOptions: readonly PeriodOption[] = [
  { value: 'week', label: '_.week' },
  { value: 'two_weeks', label: '_.twoWeeks' },
  { value: 'month', label: '_.month' },
  { value: 'quarter', label: '_.quarter' },
];

/**
 * Quarters and months are named from `startDate` alone, while the other periods print both ends of
 * the range. A month view may therefore have a `dateRange` that reaches into the neighbouring
 * months without changing its title.
 */
function formatRange(
  { formatDateAs, momentParams }: Pick<I18nFormats, 'formatDateAs' | 'momentParams'>,
  period: CalendarPeriod,
  startDate: Date,
  [first, last]: DateRange,
): string {
  // With a single date there is nothing to join, so the separator appears only between two dates.
  const join = (pattern: string, ...dates: Date[]) =>
    dates.map((date) => formatDateAs(date, pattern)).join(' - ');
  // Any day of the quarter will do as `startDate`: 15 May 2024 gives April to June 2024.
  if (period === 'quarter') return join('MMM YYYY', startOfQuarter(startDate), endOfQuarter(startDate));
  if (period === 'month') return join('MMM YYYY', startDate);
  // Only the order of day and month is taken from the locale's own pattern. A week from 28 April
  // to 4 May reads "28/04 - 4/05" where that pattern starts with the day, and "4/28 - 5/04"
  // elsewhere.
  return join(momentParams.dateYearless.startsWith('D') ? 'D/MM' : 'M/DD', first, last);
}

interface CalendarToolbarProps {
  startDate: Date;
  dateRange: DateRange;
  period: CalendarPeriod;
  preset?: 'calendar' | 'timeline' | undefined;
  onPeriodChange: (period: CalendarPeriod) => void;
  onDateSelected: (date: Date) => void;
  /** By default, the button is visible while today is outside the range. */
  forcedTodayButtonVisible?: boolean | undefined;
  /** The buttons that go back and forward. */
  nav: ReactNode;
  /** Shown after the period. */
  extraContent?: ReactNode;
}

/** Chooses which days the calendar or the timeline of a board shows. */
export function CalendarToolbar({
  startDate,
  dateRange,
  period,
  preset = 'calendar',
  onPeriodChange,
  onDateSelected,
  forcedTodayButtonVisible,
  nav,
  extraContent,
}: CalendarToolbarProps) {
  const i18n = useI18n();
  const { formatMessage } = i18n;
  const now = useNow2();
  // Both ends count as inside the range when the today button decides whether to show. A
  // `forcedTodayButtonVisible` of false also overrides that check, since only null or undefined
  // falls through to it.
  const [start, end] = dateRange;
  const options = preset === 'timeline' ? timelineOptions : calendarOptions;
  return (
    <div className="CalendarToolbar u-on-image">
      <ToolbarSelect
        label={formatMessage('CalendarToolbar.period')}
        value={period}
        onValueChange={onPeriodChange}
        items={options.map(({ value, label }) => ({ value, label: formatMessage(label) }))}
      />
      {extraContent}
      <div className="CalendarToolbar__end">
        <AnimatedInOut
          isVisible={forcedTodayButtonVisible ?? !isWithinInterval(now, { start, end })}
          render={({ props, isEntering, isLeaving }) => (
            <span
              {...props}
              className={classNames(
                isEntering && 'CalendarToolbar__today--isEntering',
                isLeaving && 'CalendarToolbar__today--isLeaving',
              )}
            >
              <BareButton
                className={getButtonLook('quiet')}
                onClick={() => onDateSelected(new Date(new Date().setHours(0, 0, 0, 0)))}
              >
                {formatMessage('DateTimePicker2.header.buttons.today')}
              </BareButton>
            </span>
          )}
        />
        <span className="CalendarToolbar__range" aria-live="polite">
          {formatRange(i18n, period, startDate, dateRange)}
        </span>
        {nav}
      </div>
    </div>
  );
}
