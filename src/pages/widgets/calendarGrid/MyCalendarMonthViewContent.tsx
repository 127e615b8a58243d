import { differenceInCalendarWeeks, endOfDay, getDate, isSameDay, isSameMonth } from 'date-fns';
import { type CSSProperties, memo, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import { useI18n } from '../../../i18n/useI18n';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import { getMidnight } from '../../data/tasks/localDates';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { ResizeAwareElement } from '../../kit/layout/ResizeAwareElement';
import { toWeekOptions } from '../../kit/pickers/date/toWeekOptions';
import { PickerPopover } from '../../kit/tooltips/PickerPopover';
import { classNames } from '../../kit/utils/classNames';
import { type CalendarCreation, createAllDay } from './CalendarCreation';
import { type CalendarSources, getAllDayItems, getTimedItems } from './calendarSources';
import { computeAllDayLayout } from './computeAllDayLayout';
import { formatCalendarDay } from './dateFormats';
import { getDropTargetProps } from './dropTargets';
import { MultidayRow } from './MultidayRow';
import { type IsWeekend, listShownDays } from './useIsWeekend';
import './MyCalendarMonthViewContent.css';

interface MonthProps {
  /** The first day of the month. */
  month: Date;
  dateRangeStart: Date;
  dateRangeEnd: Date;
  isoWeekStartDay: number;
  showWeekend: boolean;
  isWeekend: IsWeekend;
  sources: CalendarSources;
  now: number;
  onCreate: (creation: CalendarCreation) => void;
  navigateToDay: (day: number) => void;
  /** The midnight of the day whose items are all listed. */
  showMoreTime: number | null;
  onShowMoreChange: (day: number | null) => void;
}

/** The weeks of a month. */
export function MyCalendarMonthViewContent({
  month,
  dateRangeStart,
  dateRangeEnd,
  isoWeekStartDay,
  ...weekProps
}: MonthProps) {
  const options = toWeekOptions(isoWeekStartDay as IsoWeekday);
  const weekCount = differenceInCalendarWeeks(dateRangeEnd, dateRangeStart, options) + 1;
  const weeks = useRef<HTMLDivElement>(null);
  // A low window shows only some of the weeks.
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll again for another month.
  useLayoutEffect(() => {
    const today = weeks.current?.querySelector('.MyCalendarWeek:has(.MyCalendarWeek__number--isToday)');
    if (today) today.scrollIntoView({ block: 'nearest', behavior: 'instant' });
    else weeks.current?.scrollIntoView({ block: 'start', behavior: 'instant' });
  }, [month.getTime()]);
  return (
    <div
      ref={weeks}
      className="MyCalendarMonthViewContent"
      style={{ '--days': weekProps.showWeekend ? 7 : 5 } as CSSProperties}
    >
      {Array.from({ length: weekCount }, (_, index) => {
        const start = getMidnight(dateRangeStart.getTime(), index * 7);
        return (
          <Week
            {...weekProps}
            key={start}
            start={start}
            month={month.getTime()}
            isFirst={index === 0}
            isLast={index === weekCount - 1}
          />
        );
      })}
    </div>
  );
}

interface WeekProps
  extends Omit<MonthProps, 'month' | 'dateRangeStart' | 'dateRangeEnd' | 'isoWeekStartDay'> {
  start: number;
  month: number;
  isFirst: boolean;
  isLast: boolean;
}

function getItemsOfDays(sources: CalendarSources, days: readonly number[]) {
  const { events, cards, tasks } = sources;
  return [
    ...getAllDayItems(sources),
    ...days.flatMap((day) => [cards, tasks, events].flatMap((source) => getTimedItems(source, day))),
  ];
}

/** How many lanes fit below the date numbers and above the "more" buttons. */
function getMaxRows(height: number | undefined): number {
  return height === undefined ? 0 : Math.max(0, Math.floor((height + 8) / 28) - 2);
}

const Week = memo(function Week({
  start: weekStart,
  month,
  showWeekend,
  isFirst,
  isLast,
  isWeekend,
  sources,
  now,
  onCreate,
  navigateToDay,
  showMoreTime,
  onShowMoreChange,
}: WeekProps) {
  const days = useMemo(
    () => listShownDays(weekStart, showWeekend, isWeekend),
    [weekStart, showWeekend, isWeekend],
  );
  const start = days[0] ?? weekStart;
  const end = endOfDay(days.at(-1) ?? start).getTime();
  const lastItems = useRef<readonly MyCalendarEvent[]>(EMPTY);
  // A change in another week leaves this one as it is.
  const items = useMemo(() => {
    const next = getItemsOfDays(sources, days).filter(
      ({ startDateTime, endDateTime }) => startDateTime <= end && endDateTime >= start,
    );
    return areArraysShallowEqual(next, lastItems.current) ? lastItems.current : next;
  }, [sources, days, start, end]);
  useEffect(() => {
    lastItems.current = items;
  }, [items]);
  const lanes = useMemo(
    () => computeAllDayLayout(items, { startDateTime: start, endDateTime: end }),
    [items, start, end],
  );
  return (
    <ResizeAwareElement tagName="div" className="MyCalendarWeek">
      {({ height }) => (
        <>
          <div className="MyCalendarWeek__days">
            {days.map((day) => (
              <Day
                key={day}
                day={day}
                sources={sources}
                now={now}
                isWeekend={isWeekend(day)}
                isOther={!isSameMonth(day, month)}
                isOpen={showMoreTime === day}
                onCreate={onCreate}
                navigateToDay={navigateToDay}
                onClose={() => onShowMoreChange(null)}
              />
            ))}
          </div>
          {height !== undefined && (
            <MultidayRow
              itemLanes={lanes}
              startDateTime={start}
              endDateTime={end}
              now={now}
              showOutOfBoundsStartMarker={isFirst}
              showOutOfBoundsEndMarker={isLast}
              maxRows={getMaxRows(height)}
              onShowMoreClick={onShowMoreChange}
            />
          )}
        </>
      )}
    </ResizeAwareElement>
  );
});

interface DayProps extends Pick<WeekProps, 'sources' | 'now' | 'onCreate' | 'navigateToDay'> {
  day: number;
  isWeekend: boolean;
  /** Whether the day belongs to another month. */
  isOther: boolean;
  isOpen: boolean;
  onClose: () => void;
}

function Day({ day, sources, now, isWeekend, isOther, isOpen, onCreate, navigateToDay, onClose }: DayProps) {
  const { formatMessage, locale } = useI18n();
  const cell = useRef<HTMLDivElement>(null);
  const name = formatCalendarDay(locale, 'full', day);
  // Popovers are too slow to mount one for each day of a month.
  const [hasPopover, setHasPopover] = useState(false);
  if (isOpen && !hasPopover) setHasPopover(true);
  const end = endOfDay(day).getTime();
  const number = (
    <button
      type="button"
      className={classNames(
        'MyCalendarWeek__number',
        isSameDay(day, now) && 'MyCalendarWeek__number--isToday',
        isOther && 'MyCalendarWeek__number--isOther',
      )}
      tabIndex={isOpen ? undefined : -1}
      aria-label={`${formatMessage('_.day')}: ${name}`}
      onClick={(event) => {
        event.stopPropagation();
        navigateToDay(day);
      }}
    >
      {getDate(day)}
    </button>
  );
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a shortcut opens the same dialog.
    // biome-ignore lint/a11y/useKeyWithClickEvents: a shortcut opens the same dialog.
    <div
      ref={cell}
      className={classNames('MyCalendarWeek__day', isWeekend && 'MyCalendarWeek__day--isWeekend')}
      {...getDropTargetProps('monthDay', day)}
      onClick={() => onCreate(createAllDay(day))}
    >
      {number}
      {hasPopover && (
        <PickerPopover
          from={cell}
          isVisible={isOpen}
          label={name}
          position="bottom"
          offset={-28}
          onClose={onClose}
        >
          <div className="MyCalendarWeek__popover" {...getDropTargetProps('monthDay', day)}>
            <header>
              <span>{formatCalendarDay(locale, 'weekday', day)}</span>
              {number}
              <CloseButton size="small" onClick={onClose} />
            </header>
            {isOpen && (
              <MultidayRow
                itemLanes={computeAllDayLayout(getItemsOfDays(sources, [day]), {
                  startDateTime: day,
                  endDateTime: end,
                })}
                startDateTime={day}
                endDateTime={end}
                now={now}
                maxRows={Number.POSITIVE_INFINITY}
              />
            )}
          </div>
        </PickerPopover>
      )}
    </div>
  );
}
