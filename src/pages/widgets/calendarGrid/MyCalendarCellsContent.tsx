import { endOfDay, isSameDay } from 'date-fns';
import { groupBy, takeWhile } from 'es-toolkit';
import { type CSSProperties, memo, type PointerEvent, useDeferredValue, useMemo, useRef } from 'react';
import { areObjectsShallowEqual } from '../../../base/areObjectsShallowEqual';
import { useI18n } from '../../../i18n/useI18n';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import { getMidnight } from '../../data/tasks/localDates';
import { isMenuOpen } from '../../kit/menus/isMenuOpen';
import { classNames } from '../../kit/utils/classNames';
import type { CalendarCreation } from './CalendarCreation';
import { type CalendarSources, getTimedItems } from './calendarSources';
import {
  computeSlottedBoxes,
  getCoveredWidth,
  intersectionThreshold,
  isOverlapping,
  myCalendarConfig,
  type SlottedBox,
  sortIntervalsByStart,
} from './dayLayout';
import { getDropTargetProps } from './dropTargets';
import { getCalendarItemId } from './items/CalendarItemActions';
import { isItemOver } from './items/isItemOver';
import { MyCalendarItem } from './items/MyCalendarItem';
import { MyCalendarItemBundle } from './items/MyCalendarItemBundle';
import { MyCalendarItemPreview } from './MyCalendarItemPreview';
import { useDrawCreation } from './useDrawCreation';
import type { IsWeekend } from './useIsWeekend';
import { formatHour } from './useTimeFormatter';
import { atMinuteOfDay, getTimeOffset } from './wallClock';
import './MyCalendarCellsContent.css';

export type VisiblePart = readonly [top: number, bottom: number];

interface CellsProps {
  period: 'day' | 'week';
  /** The midnights of the shown days. */
  days: readonly number[];
  isWeekend: IsWeekend;
  sources: CalendarSources;
  now: number;
  /** What the user is drawing in a column. */
  preview: CalendarCreation | null;
  previewColor: string | undefined;
  onPreviewChange: (preview: CalendarCreation | null) => void;
  onCreate: (creation: CalendarCreation) => void;
  /** Returns which part of the columns can be seen, in pixels from their top. */
  getVisiblePart: () => VisiblePart;
  /** The start of the bundle whose items are listed. */
  showMoreTime: number | null;
  onShowMoreChange: (time: number | null) => void;
}

const HOURS = Array.from({ length: 23 }, (_, index) => index + 1);

/** How many tasks and cards of the same time are drawn side by side, and how many items that overlap. */
const MAX_SIDE_BY_SIDE = {
  week: { together: 1, overlapping: 2 },
  day: { together: 3, overlapping: 6 },
};

/** The hours and one column for each day. */
export function MyCalendarCellsContent({
  period,
  days,
  isWeekend,
  sources,
  now,
  preview,
  previewColor,
  onPreviewChange,
  onCreate,
  getVisiblePart,
  showMoreTime,
  onShowMoreChange,
}: CellsProps) {
  return (
    <div
      className="MyCalendarCells"
      style={
        {
          '--days': days.length,
          '--MyCalendarCells-hour': `${myCalendarConfig.cellHeight}px`,
        } as CSSProperties
      }
    >
      <Hours day={days[0] ?? now} />
      {days.map((day) => (
        <DayColumn
          key={day}
          day={day}
          isWeekend={period === 'week' && isWeekend(day)}
          period={period}
          events={getTimedItems(sources.events, day)}
          cards={getTimedItems(sources.cards, day)}
          tasks={getTimedItems(sources.tasks, day)}
          now={now}
          preview={preview && isSameDay(preview.startDateTime, day) ? preview : null}
          previewColor={previewColor}
          onPreviewChange={onPreviewChange}
          onCreate={onCreate}
          getVisiblePart={getVisiblePart}
          showMoreTime={showMoreTime !== null && isSameDay(showMoreTime, day) ? showMoreTime : null}
          onShowMoreChange={onShowMoreChange}
        />
      ))}
    </div>
  );
}

const Hours = memo(function Hours({ day }: { day: number }) {
  const { locale, momentParams } = useI18n();
  const formatted = useMemo(
    () => HOURS.map((hour) => formatHour(atMinuteOfDay(day, hour * 60), { locale, momentParams })),
    [locale, momentParams, day],
  );
  return (
    <div className="MyCalendarCells__hours" aria-hidden>
      {formatted.map((text, index) => (
        <time key={HOURS[index]} dir="auto">
          {text}
        </time>
      ))}
    </div>
  );
});

interface DayColumnProps
  extends Pick<
    CellsProps,
    | 'now'
    | 'preview'
    | 'previewColor'
    | 'onPreviewChange'
    | 'onCreate'
    | 'getVisiblePart'
    | 'showMoreTime'
    | 'onShowMoreChange'
  > {
  day: number;
  isWeekend: boolean;
  period: CellsProps['period'];
  events: readonly MyCalendarEvent[];
  cards: readonly MyCalendarEvent[];
  tasks: readonly MyCalendarEvent[];
}

type Box = SlottedBox<MyCalendarEvent> & {
  /** The fraction of the column in which other items cover the end of the title. */
  covered: number;
  /** Whether there is room for only a few letters of the title. */
  isNarrow: boolean;
};

/**
 * Divides tasks and cards into those that are drawn one by one and those that share a place, because their titles would
 * otherwise be too narrow to read. Most tasks start at the minute in which somebody wrote them down, so several can
 * follow each other closely.
 */
function bundleItems(
  own: readonly MyCalendarEvent[],
  events: readonly MyCalendarEvent[],
  period: CellsProps['period'],
): MyCalendarEvent[][] {
  const { together, overlapping } = MAX_SIDE_BY_SIDE[period];
  const places = Object.values(
    groupBy(sortIntervalsByStart(own), ({ startDateTime }) => startDateTime),
  ).flatMap((items) => (items.length > together ? [items] : items.map((item) => [item])));
  const bundles: MyCalendarEvent[][] = [];
  while (places.length > 0) {
    const first = places[0]?.[0];
    const isBeside = (item: MyCalendarEvent | undefined) =>
      first !== undefined && item !== undefined && isOverlapping(first, item);
    const beside = takeWhile(places, ([item]) => isBeside(item));
    const isCrowded = beside.length + events.filter(isBeside).length > overlapping;
    bundles.push(places.splice(0, isCrowded ? beside.length : 1).flat());
  }
  return bundles;
}

/** Places the items of a day side by side. A bundle gets one place, that of its first item. */
function placeItems(
  events: readonly MyCalendarEvent[],
  own: readonly MyCalendarEvent[],
  period: CellsProps['period'],
  day: number,
) {
  const places = bundleItems(own, events, period);
  const bundles = places.filter((items) => items.length > 1);
  const bounds = { startDateTime: day, endDateTime: endOfDay(day).getTime() };
  const placed = [...events, ...places.flatMap((items) => items.slice(0, 1))];
  const boxes = computeSlottedBoxes(placed, bounds).map((box, _, all): Box => {
    const covered = getCoveredWidth(box, all);
    return { ...box, covered, isNarrow: period === 'week' && box.width - covered <= 0.5 };
  });
  return { boxes, bundles, places };
}

const DayColumn = memo(function DayColumn({
  day,
  isWeekend,
  period,
  events,
  cards,
  tasks,
  now,
  preview,
  previewColor,
  onPreviewChange,
  onCreate,
  getVisiblePart,
  showMoreTime,
  onShowMoreChange,
}: DayColumnProps) {
  const column = useRef<HTMLDivElement>(null);
  const { boxes, bundles, places } = useMemo(
    () => placeItems(events, [...cards, ...tasks], period, day),
    [day, period, events, cards, tasks],
  );
  // A day can have dozens of events. Those that would have to be scrolled into view follow after the first paint.
  const isComplete = useDeferredValue(events.length > 0, false);
  const drawn = useMemo(() => {
    if (isComplete) return boxes;
    const [top, bottom] = getVisiblePart();
    const height = 24 * myCalendarConfig.cellHeight;
    return boxes.filter(
      (box) =>
        // A day without events never becomes complete, so its tasks and cards can't wait for that.
        box.type !== 'external' || (box.top * height < bottom && (box.top + box.height) * height > top),
    );
  }, [isComplete, boxes, getVisiblePart]);
  // When the first item leaves an open bundle, the bundle starts a little later.
  const openPlace = places.find(([first]) => {
    const delay = first && showMoreTime !== null ? first.startDateTime - showMoreTime : -1;
    return delay >= 0 && delay < intersectionThreshold;
  });
  const startDrawing = useDrawCreation({ day, onPreviewChange, onCreate });
  const handlePointerDown = (event: PointerEvent<HTMLDivElement>) => {
    if (event.target === column.current && !isMenuOpen()) startDrawing(event);
  };
  return (
    <div
      ref={column}
      className={classNames('MyCalendarCells__day', isWeekend && 'MyCalendarCells__day--isWeekend')}
      {...getDropTargetProps('slotted', day)}
      onPointerDown={handlePointerDown}
    >
      {drawn.map((box) => {
        const bundleIndex = bundles.findIndex(([first]) => first?.entity === box.entity);
        const bundle = bundles[bundleIndex];
        if (!bundle)
          return <PlacedItem key={getCalendarItemId(box)} box={box} isOver={isItemOver(box, now)} />;
        const { startDateTime } = box;
        return (
          <MyCalendarItemBundle
            key={`bundle ${bundleIndex}`}
            items={bundle}
            style={getBoxStyle(box)}
            now={now}
            isOpen={bundle === openPlace}
            onOpenChange={(isOpen) => onShowMoreChange(isOpen ? startDateTime : null)}
          />
        );
      })}
      {preview && (
        <MyCalendarItemPreview
          startDateTime={preview.startDateTime}
          endDateTime={preview.endDateTime}
          color={previewColor}
        />
      )}
      {now >= day && now < getMidnight(day, 1) && (
        <div className="MyCalendarCells__now" style={{ insetBlockStart: getTimeOffset(now) }} />
      )}
    </div>
  );
});

/** Half an hour before the end of the column. No tile is lower than half an hour. */
const LAST_OFFSET = 23.5 * myCalendarConfig.cellHeight;

function getBoxStyle(box: Box): CSSProperties {
  const { left, width, zIndex, covered, isNarrow } = box;
  const isContinuation = box.type === 'external' && box.meta?.partId === 1;
  return {
    position: 'absolute',
    // What starts just before midnight stays within its day.
    insetBlockStart: isContinuation ? 0 : Math.min(getTimeOffset(box.startDateTime), LAST_OFFSET),
    insetInlineStart: `calc(${left * 100}% + 3px)`,
    inlineSize: `calc(${width * 100}% - 6px)`,
    // In a calendar that runs from right to left, the start of a Latin title would otherwise be covered.
    paddingInlineEnd: covered > 0 ? `calc(${covered * 100}% - 3px)` : undefined,
    zIndex,
    // An ellipsis would take the room of two letters.
    ...(isNarrow && { '--MyCalendarItem-wrap': 'normal' }),
  };
}

interface PlacedItemProps {
  box: Box;
  isOver: boolean;
}

/** Laying out a day creates all its boxes anew, but most of them are as before. */
const isSamePlacedItem = (a: PlacedItemProps, b: PlacedItemProps) =>
  a.isOver === b.isOver && areObjectsShallowEqual(a.box, b.box);

const PlacedItem = memo(function PlacedItem({ box, isOver }: PlacedItemProps) {
  return <MyCalendarItem item={box} height="durationBased" isOver={isOver} style={getBoxStyle(box)} />;
}, isSamePlacedItem);
