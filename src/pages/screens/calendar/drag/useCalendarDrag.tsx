import { type PointerEvent, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { Portal, PortalTypes } from '../../../kit/overlays/Portal';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../../kit/utils/dragDefaults';
import { type CalendarDropTarget, findDropTarget } from '../../../widgets/calendarGrid/dropTargets';
import type { DraggableItem } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { ignoreClickOfPress } from '../../../widgets/calendarGrid/items/ignoreClickOfPress';
import { MyCalendarItem } from '../../../widgets/calendarGrid/items/MyCalendarItem';
import {
  atMinuteOfDay,
  getQuarterAt,
  MINUTES_PER_DAY,
  QUARTER_HEIGHT,
  QUARTER_HOUR,
} from '../../../widgets/calendarGrid/wallClock';
import { MyCalendarSidebarItem } from '../sidebar/MyCalendarSidebarItem';
import type { CalendarDrop } from './calendarDrop';
import './useCalendarDrag.css';

/** A hand that moves a little while it clicks must not start a drag. In pixels. */
const START_DISTANCE = 4;
const HALF_HOUR = 30 * 60_000;
const TILE_HEIGHT = 24;
/** In pixels from the edge of the hours, and in pixels for each frame. */
const SCROLL_ZONE = 48;
const SCROLL_SPEED = 9;

const OVER_ATTRIBUTE = 'data-drop-over';

interface CalendarDrag {
  readonly item: DraggableItem;
  /** What a drop would do now. */
  readonly drop: CalendarDrop | null;
}

interface OverlayHandle {
  readonly element: HTMLElement | null;
  show(drag: CalendarDrag | null): void;
}

interface CalendarDragOptions {
  onStart: () => void;
  onDrop: (item: DraggableItem, drop: CalendarDrop) => void;
}

interface Point {
  x: number;
  y: number;
}

/** An item that is put back on the day it was taken from stays as it was, even if it began on an earlier day. */
function isSameDayCell(a: CalendarDropTarget, b: CalendarDropTarget): boolean {
  return a.type !== 'slotted' && a.type === b.type && a.day === b.day;
}

/** Where the dragged copy stands and what it would be dropped on. */
function locate(target: CalendarDropTarget | null, { x, y }: Point, grabbed: Point) {
  const top = y - Math.min(grabbed.y, TILE_HEIGHT / 2);
  if (!target) return { drop: null, left: x - grabbed.x, top, width: null };
  const { type, day, element } = target;
  const box = element.getBoundingClientRect();
  if (type === 'sidebar') {
    const width = box.width * 0.8;
    return { drop: { type, time: 0 }, left: x - Math.min(grabbed.x, width / 2), top, width };
  }
  const common = { left: box.left + 3, width: box.width - 6 };
  if (type !== 'slotted') return { ...common, drop: { type, time: day }, top };
  const quarter = getQuarterAt(y - grabbed.y - box.top);
  const minutes = Math.min(Math.max(quarter, 0), MINUTES_PER_DAY);
  return {
    ...common,
    drop: { type, time: atMinuteOfDay(day, minutes) },
    top: box.top + (minutes / QUARTER_HOUR) * QUARTER_HEIGHT,
  };
}

/**
 * Moves items between the days, the hours and the panel of items without a date. It doesn't use dnd-kit, which
 * renders every tile again whenever the target changes: a month can have thousands.
 */
export function useCalendarDrag({ onStart, onDrop }: CalendarDragOptions) {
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
    const grabbed = { x: from.x - sourceBox.left, y: from.y - sourceBox.top };
    // Only among the hours is a tile as tall as the item is long.
    if (!source.closest('.MyCalendarCells')) grabbed.y = Math.min(grabbed.y, TILE_HEIGHT / 2);
    // Tiles in a popover cover the cells of other days.
    const origin = source.closest('.MyCalendarGrid') && findDropTarget(from.x, from.y);
    let point = from;
    let isDragging = false;
    let drop: CalendarDrop | null = null;
    let over: HTMLElement | null = null;
    let frame = 0;

    const markTarget = (element: HTMLElement | null) => {
      if (element === over) return;
      over?.removeAttribute(OVER_ATTRIBUTE);
      element?.setAttribute(OVER_ATTRIBUTE, '');
      over = element;
    };
    const update = () => {
      const found = findDropTarget(point.x, point.y);
      const target = found && origin && isSameDayCell(found, origin) ? null : found;
      markTarget(target?.element ?? null);
      const place = locate(target, point, grabbed);
      const style = overlay.current?.element?.style;
      if (style) {
        style.transform = `translate(${place.left}px, ${place.top}px)`;
        style.inlineSize = `${place.width ?? sourceBox.width}px`;
      }
      if (place.drop?.type === drop?.type && place.drop?.time === drop?.time) return;
      drop = place.drop;
      overlay.current?.show({ item, drop });
      setArea(drop?.type === 'sidebar' ? 'sidebar' : 'calendar');
    };
    const scroll = () => {
      frame = 0;
      const scroller = document.querySelector(`.MyCalendarGrid .${SCROLLABLE_CONTAINER_CLASSNAME}`);
      const box = scroller?.getBoundingClientRect();
      if (!scroller || !box || point.x < box.left || point.x > box.right) return;
      const isNear = point.y < box.top + SCROLL_ZONE ? -1 : point.y > box.bottom - SCROLL_ZONE ? 1 : 0;
      const last = scroller.scrollTop;
      if (isNear) scroller.scrollTop += isNear * SCROLL_SPEED;
      if (scroller.scrollTop === last) return;
      update();
      frame = requestAnimationFrame(scroll);
    };

    const controller = new AbortController();
    const { signal } = controller;
    const finish = () => {
      controller.abort();
      cancelAnimationFrame(frame);
      markTarget(null);
      source.removeAttribute('data-dragging');
      stop.current = null;
      if (!isDragging) return;
      overlay.current?.show(null);
      setArea(null);
    };
    stop.current = finish;

    window.addEventListener(
      'pointermove',
      ({ clientX: x, clientY: y }) => {
        point = { x, y };
        if (!isDragging) {
          if (Math.hypot(x - from.x, y - from.y) < START_DISTANCE) return;
          isDragging = true;
          // The click that ends a drag must not open the item or create another.
          ignoreClickOfPress();
          source.setAttribute('data-dragging', '');
          overlay.current?.show({ item, drop });
          setArea('calendar');
          onStart();
        }
        update();
        if (!frame) frame = requestAnimationFrame(scroll);
      },
      { signal },
    );
    window.addEventListener('pointercancel', finish, { signal });
    window.addEventListener('blur', finish, { signal });
    window.addEventListener(
      'pointerup',
      () => {
        const target = isDragging ? drop : null;
        finish();
        if (target) onDrop(item, target);
      },
      { signal },
    );
    window.addEventListener(
      'keydown',
      (pressed) => {
        if (pressed.key !== 'Escape' || !isDragging) return;
        pressed.preventDefault();
        pressed.stopPropagation();
        finish();
      },
      { signal, capture: true },
    );
  });

  return { area, startDrag, overlay: <CalendarDragOverlay ref={overlay} /> };
}

/** The item as it would look where it is now. */
function getShownItem({ item, drop }: CalendarDrag): MyCalendarEvent | null {
  if (!drop || drop.type === 'sidebar') return item.startDateTime === null ? null : (item as MyCalendarEvent);
  const length = item.type === 'external' ? item.endDateTime - item.startDateTime : HALF_HOUR;
  const times = { startDateTime: drop.time, endDateTime: drop.time + length };
  const meta = 'meta' in item && item.meta && { meta: { ...item.meta, partId: null } };
  return { ...item, ...times, ...meta, isAllDay: drop.type !== 'slotted' } as MyCalendarEvent;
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
