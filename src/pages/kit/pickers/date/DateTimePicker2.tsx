import { isSameMonth } from 'date-fns';
import { type ReactNode, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { UnsafeHeightTransition } from '../../animation/UnsafeHeightTransition';
import { classNames } from '../../utils/classNames';
import { DatePickerWeekdayHeader } from './DatePickerWeekdayHeader';
import { DateTimePicker2Days, type DayAppearanceProps } from './DateTimePicker2Days';
import { DateTimePicker2Form } from './DateTimePicker2Form';
import { DateTimePicker2Header } from './DateTimePicker2Header';
import {
  type DatePickerView,
  getAdjacentView,
  getFirstVisibleDay,
  toggleWeekAndMonth,
} from './datePickerView';
import { addToRange, type RangeTimestamps } from './dayRange';
import './DateTimePicker2.css';

/** All times are epoch milliseconds. Days are in the local time zone. */
export interface DateTimePicker2Props extends DayAppearanceProps {
  now: number;
  timestamp?: number | undefined;
  /** 1 (Monday) to 7 (Sunday). */
  isoWeekStartDay: number;
  /** A picked day keeps the time of day of `timestamp`. */
  onChange?: ((timestamp: number) => void) | undefined;
  /** If set, a "today" button is shown, which calls this with `now`. */
  onChangeByToday?: ((now: number) => void) | undefined;
  /** `month` is 0 to 11. */
  onMonthViewChanged?: ((year: number, month: number) => void) | undefined;
  blockPastDays?: boolean | undefined;
  hasTextFields?: boolean | undefined;
  /** Adds a time field next to the date field. */
  canSetTime?: boolean | undefined;
  /** Starts in the week view and lets the user switch between the week and month views. */
  supportWeeklyView?: boolean | undefined;
  /** Dims the days, which can't be picked then. The user can still look at other months. */
  readonly?: boolean | undefined;
  /** Pass both this and `onRangeTimestampsChange` to pick a range instead of a single day. */
  rangeTimestamps?: RangeTimestamps | undefined;
  onRangeTimestampsChange?: ((range: RangeTimestamps) => void) | undefined;
  /** Rendered between the weekday names and the days. */
  subheader?: ReactNode;
  afterNavigationContent?: ReactNode;
  /** Rendered next to the calendar. */
  endPanelElement?: ReactNode;
  className?: string | undefined;
}

export function DateTimePicker2({
  now,
  timestamp = now,
  isoWeekStartDay,
  onChange,
  onChangeByToday,
  onMonthViewChanged,
  blockPastDays = false,
  hasTextFields = false,
  canSetTime = false,
  supportWeeklyView = false,
  readonly = false,
  rangeTimestamps,
  onRangeTimestampsChange,
  subheader,
  afterNavigationContent,
  endPanelElement,
  className,
  ...appearance
}: DateTimePicker2Props) {
  const { formatDateAs, momentParams } = useI18n();
  const [view, setView] = useState<DatePickerView>({ isWeeklyView: supportWeeklyView, day: timestamp });
  const firstDay = getFirstVisibleDay(view, isoWeekStartDay);
  const title = formatDateAs(firstDay, momentParams.monthYear);

  const showView = (nextView: DatePickerView) => {
    setView(nextView);
    const next = getFirstVisibleDay(nextView, isoWeekStartDay);
    if (!isSameMonth(next, firstDay)) onMonthViewChanged?.(next.getFullYear(), next.getMonth());
  };
  const showDay = (day: Date | number) => showView({ ...view, day });

  const pickDay = (day: number) => {
    if (readonly) return;
    if (rangeTimestamps && onRangeTimestampsChange) {
      onRangeTimestampsChange(addToRange(rangeTimestamps, day));
      return;
    }
    showDay(day);
    onChange?.(day);
  };

  const pickToday = () => {
    if (readonly) return;
    showDay(now);
    if (timestamp !== now) onChangeByToday?.(now);
  };

  return (
    <div
      className={classNames(
        'DateTimePicker2',
        appearance.theme === 'filter' && 'DateTimePicker2--filterTheme',
        className,
      )}
    >
      {hasTextFields && (
        <DateTimePicker2Form
          timestamp={timestamp}
          now={now}
          blockPastDays={blockPastDays}
          canSetTime={canSetTime}
          disabled={readonly}
          onDateChange={pickDay}
          onTimeChange={(time) => onChange?.(time)}
        />
      )}
      <div className="DateTimePicker2__body">
        <div className="DateTimePicker2__calendar">
          <UnsafeHeightTransition>
            <DateTimePicker2Header
              title={title}
              isWeeklyView={view.isWeeklyView}
              onNavigate={(direction) => showView(getAdjacentView(view, isoWeekStartDay, direction))}
              onToggleView={
                supportWeeklyView
                  ? () => showView(toggleWeekAndMonth(view, isoWeekStartDay, timestamp))
                  : undefined
              }
              onToday={onChangeByToday && pickToday}
              afterNavigationContent={afterNavigationContent}
            />
            <DatePickerWeekdayHeader isoWeekStartDay={isoWeekStartDay} theme={appearance.theme} />
            {subheader}
            <DateTimePicker2Days
              {...appearance}
              readonly={readonly}
              firstDay={firstDay}
              isWeeklyView={view.isWeeklyView}
              isoWeekStartDay={isoWeekStartDay}
              label={title}
              timestamp={timestamp}
              minDay={blockPastDays ? now : null}
              range={rangeTimestamps && onRangeTimestampsChange ? rangeTimestamps : null}
              isFocusedFirst={!hasTextFields && !rangeTimestamps}
              onPick={pickDay}
              onShowDay={showDay}
            />
          </UnsafeHeightTransition>
        </div>
        {endPanelElement && <div className="DateTimePicker2__endPanel">{endPanelElement}</div>}
      </div>
    </div>
  );
}
