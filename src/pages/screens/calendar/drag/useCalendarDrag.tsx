import { addDays, differenceInCalendarDays } from 'date-fns';
import { clamp, isEqual } from 'es-toolkit';
import { type PointerEvent, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import type { Point } from '../../../kit/drag/findUnderPointer';
import { SCROLLABLE_CONTAINER_CLASSNAME, scrollNearEnds } from '../../../kit/drag/scrollNearEdges';
import { DRAG_DISTANCE, type DragPoint, trackDrag } from '../../../kit/drag/trackDrag';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { Portal, PortalTypes } from '../../../kit/overlays/Portal';
import { type CalendarDropTarget, findDropTarget } from '../../../widgets/calendarGrid/dropTargets';
import type { DraggableItem } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { MyCalendarItem } from '../../../widgets/calendarGrid/items/MyCalendarItem';
import {
  atMinuteOfDay,
  getQuarterAt,
  MINUTES_PER_DAY,
  QUARTER_HEIGHT,
  QUARTER_HOUR,
} from '../../../widgets/calendarGrid/wallClock';
import { MyCalendarSidebarItem } from '../sidebar/MyCalendarSidebarItem';
import { type CalendarDrop, canDropOn, getEventEnd } from './calendarDrop';
import { type ColumnSpan, getColumnSpan, moveSpan } from './columnSpan';
import './useCalendarDrag.css';

const HALF_HOUR = 30 * 60_000;
const TILE_HEIGHT = 24;
const OVER_ATTRIBUTE = 'data-drop-over';

interface CalendarDrag {
  readonly item: DraggableItem;
  /** What a drop would do now. */
  readonly drop: CalendarDrop | null;
  /** Whether the item would begin on the day before the one under the pointer. */
  readonly isContinuation?: boolean | undefined;
}

interface OverlayHandle {
  readonly element: HTMLElement | null;
  show(drag: CalendarDrag | null): void;
}

interface CalendarDragOptions {
  onStart: () => void;
  /** Called before `onDrop`, and also if there is no drop. */
  onEnd: (item: DraggableItem) => void;
  onDrop: (item: DraggableItem, drop: CalendarDrop) => void;
}

/** An item that is put back on the day it was taken from stays as it was, even if it began on an earlier day. */
function isSameDayCell(a: CalendarDropTarget, b: CalendarDropTarget): boolean {
  return a.type !== 'slotted' && a.type === b.type && a.day === b.day;
}

/** Where the user has picked up an item. */
interface Grab {
  /** The distance from the item's left and top edges, in pixels. */
  readonly x: number;
  readonly y: number;
  /** Null for an item that wasn't among the hours. */
  readonly span: ColumnSpan | null;
  /** On which day of an item of several days, from 0. It stays under the pointer. */
  readonly dayIndex: number;
}

/** Where the dragged copy stands, in pixels, and what it would be dropped on. */
interface Place extends Pick<CalendarDrag, 'drop' | 'isContinuation'> {
  readonly left: number;
  readonly top: number;
  /** Null for the width of the item that was picked up. */
  readonly width: number | null;
}

function locate(target: CalendarDropTarget | null, { x, y }: Point, grabbed: Grab, moved: number): Place {
  const top = y - Math.min(grabbed.y, TILE_HEIGHT / 2);
  if (!target) return { drop: null, left: x - grabbed.x, top, width: null };
  const { type, day, element } = target;
  const box = element.getBoundingClientRect();
  if (type === 'sidebar') {
    const width = box.width * 0.8;
    return { drop: { type, time: 0 }, left: x - Math.min(grabbed.x, width / 2), top, width };
  }
  const common = { left: box.left + 3, width: box.width - 6 };
  if (type !== 'slotted')
    return { ...common, drop: { type, time: addDays(day, -grabbed.dayIndex).getTime() }, top };
  const minutes = grabbed.span
    ? moveSpan(grabbed.span, moved)
    : clamp(getQuarterAt(y - grabbed.y - box.top), 0, MINUTES_PER_DAY);
  return {
    ...common,
    drop: { type, time: atMinuteOfDay(day, minutes) },
    isContinuation: minutes < 0,
    top: box.top + (Math.max(minutes, 0) / QUARTER_HOUR) * QUARTER_HEIGHT,
  };
}

/**
 * Moves items between the days, the hours and the panel of items without a date. It follows the rules of `DragArea`,
 * but doesn't use dnd-kit, which renders every tile again whenever the target changes: a month can have thousands.
 */
export function useCalendarDrag({ onStart, onEnd, onDrop }: CalendarDragOptions) {
  /** Only changes when the drag starts, ends or crosses the panel's edge, because it renders the calendar. */
  const [area, setArea] = useState<'calendar' | 'sidebar' | null>(null);
  const overlay = useRef<OverlayHandle>(null);
  const stop = useRef<(() => void) | null>(null);
  useEffect(() => () => stop.current?.(), []);

  const startDrag = useStableCallback((item: DraggableItem, event: PointerEvent<HTMLElement>) => {
    if (event.button !== 0 || stop.current) return;
    const source = event.currentTarget;
    const sourceBox = source.getBoundingClientRect();
    const from = { x: event.clientX, y: event.clientY };
    // Only among the hours is a tile as tall as the item is long.
    const isInHours = source.closest('.MyCalendarCells') !== null;
    const tileY = from.y - sourceBox.top;
    // The list of a day's items is a target for that day. The one among the hours isn't, and covers other days.
    const isInCalendar = source.closest('.MyCalendarGrid, .MyCalendarWeek__popover') !== null;
    const origin = isInCalendar ? findDropTarget(from.x, from.y) : null;
    const isOnDay = !isInHours && origin && item.startDateTime !== null;
    const grabbed: Grab = {
      x: from.x - sourceBox.left,
      y: isInHours ? tileY : Math.min(tileY, TILE_HEIGHT / 2),
      span: isInHours ? getColumnSpan(item) : null,
      dayIndex: isOnDay ? differenceInCalendarDays(origin.day, item.startDateTime) : 0,
    };
    const scroller = document.querySelector(`.MyCalendarGrid .${SCROLLABLE_CONTAINER_CLASSNAME}`);
    const firstScrollTop = scroller?.scrollTop ?? 0;
    let isDragging = false;
    let shown: CalendarDrag = { item, drop: null };
    let over: HTMLElement | null = null;

    const markTarget = (element: HTMLElement | null) => {
      if (element === over) return;
      over?.removeAttribute(OVER_ATTRIBUTE);
      element?.setAttribute(OVER_ATTRIBUTE, '');
      over = element;
    };
    const update = (point: Point) => {
      const found = findDropTarget(point.x, point.y);
      const isOrigin = found && origin && isSameDayCell(found, origin);
      // A task would snap into the row of whole days as if it could stay there.
      const isRefused = found?.type === 'allDay' && !canDropOn(item, found.type);
      const target = isOrigin || isRefused ? null : found;
      markTarget(target && canDropOn(item, target.type) ? target.element : null);
      const moved = point.y - from.y + (scroller?.scrollTop ?? 0) - firstScrollTop;
      const { drop, isContinuation, ...place } = locate(target, point, grabbed, moved);
      const style = overlay.current?.element?.style;
      if (style) {
        style.transform = `translate(${place.left}px, ${place.top}px)`;
        style.inlineSize = `${place.width ?? sourceBox.width}px`;
      }
      const next: CalendarDrag = { item, drop, isContinuation };
      if (isEqual(next, shown)) return;
      shown = next;
      overlay.current?.show(next);
      setArea(drop?.type === 'sidebar' ? 'sidebar' : 'calendar');
    };
    const scroll = (point: DragPoint, elapsed: number) => {
      const box = scroller?.getBoundingClientRect();
      const row = scroller?.querySelector('.MyCalendarAllDayRow')?.getBoundingClientRect();
      // The all-day row covers the first hours, and is itself a place for a drop.
      const isOverRow = row && point.y >= row.top && point.y < row.bottom;
      if (!scroller || !box || isOverRow || point.x < box.left || point.x > box.right) return;
      const last = scroller.scrollTop;
      scrollNearEnds(scroller, point, elapsed, row?.height);
      if (scroller.scrollTop !== last) update(point);
    };

    const controller = new AbortController();
    const { signal } = controller;
    const finish = () => {
      controller.abort();
      markTarget(null);
      source.removeAttribute('data-dragging');
      stop.current = null;
      if (!isDragging) return;
      overlay.current?.show(null);
      setArea(null);
      onEnd(item);
    };
    stop.current = finish;

    window.addEventListener(
      'pointermove',
      ({ clientX: x, clientY: y }) => {
        const point = { x, y };
        if (isDragging || Math.hypot(x - from.x, y - from.y) <= DRAG_DISTANCE) return;
        isDragging = true;
        source.setAttribute('data-dragging', '');
        overlay.current?.show(shown);
        setArea('calendar');
        onStart();
        trackDrag([from, point], { onPoint: update, onFrame: scroll, onEscape: finish }, signal);
        update(point);
      },
      { signal },
    );
    window.addEventListener('pointercancel', finish, { signal });
    window.addEventListener('blur', finish, { signal });
    window.addEventListener(
      'pointerup',
      () => {
        const target = isDragging ? shown.drop : null;
        finish();
        if (target) onDrop(item, target);
      },
      { signal },
    );
  });

  return { area, startDrag, overlay: <CalendarDragOverlay ref={overlay} /> };
}

/** The item as it would look where it is now. */
function getShownItem({ item, drop, isContinuation }: CalendarDrag): MyCalendarEvent | null {
  if (!drop || drop.type === 'sidebar') return item.startDateTime === null ? null : (item as MyCalendarEvent);
  const isAllDay = drop.type !== 'slotted';
  const endDateTime =
    item.type === 'external' ? getEventEnd(item, drop.time, isAllDay) : drop.time + HALF_HOUR;
  const meta = 'meta' in item && item.meta && { meta: { ...item.meta, partId: isContinuation ? 1 : null } };
  return { ...item, startDateTime: drop.time, endDateTime, ...meta, isAllDay } as MyCalendarEvent;
}

function CalendarDragOverlay({ ref }: { ref: Ref<OverlayHandle> }) {
  const element = useRef<HTMLDivElement>(null);
  const [drag, setDrag] = useState<CalendarDrag | null>(null);
  useImperativeHandle(ref, () => ({
    get element() {
      return element.current;
    },
    show: setDrag,
  }));
  const shown = drag && drag.drop?.type !== 'sidebar' ? getShownItem(drag) : null;
  return (
    <Portal type={PortalTypes.DRAG_LAYER}>
      <div ref={element} className="CalendarDragOverlay" hidden={!drag} inert>
        {shown ? (
          <MyCalendarItem
            item={shown}
            isInDragOverlay
            height={shown.isAllDay ? 'halfSlot' : 'durationBased'}
            showTime={!shown.isAllDay}
          />
        ) : (
          drag && drag.item.type !== 'external' && <MyCalendarSidebarItem item={drag.item} isInDragOverlay />
        )}
      </div>
    </Portal>
  );
}
