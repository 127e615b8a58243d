import { getEventCoordinates } from '@dnd-kit/utilities';
import { clamp } from 'es-toolkit';
import { type RefObject, useRef } from 'react';
import { findUnderPointer, type Point } from '../../../kit/drag/findUnderPointer';
import { scrollNearEnds, scrollNearSides } from '../../../kit/drag/scrollNearEdges';
import type { DragPoint } from '../../../kit/drag/trackDrag';
import { useDrag } from '../../../kit/drag/useDrag';
import type { CardDragData } from '../../../widgets/boardCalendar/CalendarDraggable';
import { isOverSidePanel } from '../../../widgets/calendarGrid/CalendarSidePanel';
import type { TimelineDrag, TrackPlace } from './timelineDrag';
import { getRowAt, type TimelineItem, type TrackLayout } from './timelineTracks';

/** The data that a bar attaches to its drag. */
export interface BarDragData {
  readonly type: 'drag';
  readonly item: TimelineItem;
}

/** A card that is dragged in from the side bar gets this many days. */
const NEW_BAR_DAYS = 3;

/** A position in the timeline: a fractional day number, and the distance from the first track in pixels. */
export interface TimelinePoint {
  readonly day: number;
  readonly y: number;
}

interface TimelineDragOptions {
  scroller: RefObject<HTMLElement | null>;
  getTimelinePoint: (point: Point) => TimelinePoint;
  /** Returns the tracks as they are shown during the drag. */
  getLayout: () => readonly TrackLayout[];
  /** Whether bars can be moved to another track or row. */
  allowDraggingBetweenTracks: boolean;
  onDrop: (drag: TimelineDrag) => void;
}

/** Tracks the bar or card that is being dragged, and what a drop would change. */
export function useTimelineDrag({
  scroller,
  getTimelinePoint,
  getLayout,
  allowDraggingBetweenTracks,
  onDrop,
}: TimelineDragOptions) {
  /** The day on which the pointer picked up the bar. */
  const grabbedDay = useRef(0);

  const findPlace = (y: number, key: string): TrackPlace | null => {
    const layout = getLayout();
    const target = layout.find(({ bottom }) => y < bottom) ?? layout.at(-1);
    if (!target) return null;
    const others = target.track.items.filter((item) => item.key !== key);
    return { trackId: target.track.id, index: clamp(getRowAt(target, y), 0, others.length) };
  };
  const isOverSidebar = (point: Point) => {
    const target = findUnderPointer(point);
    return !!target && isOverSidePanel(target);
  };
  /** Whether the pointer is within the bounds of the timeline and not over the side bar. */
  const isOverTimeline = (point: Point) => {
    const box = scroller.current?.getBoundingClientRect();
    const { x, y } = point;
    const isInside = !!box && x >= box.left && x <= box.right && y >= box.top && y <= box.bottom;
    return isInside && !isOverSidebar(point);
  };

  const { drag, areaProps } = useDrag<TimelineDrag>({
    start({ active, activatorEvent }) {
      const data = active.data.current as BarDragData | CardDragData;
      const initial = { days: 0, place: null, isOverSidebar: false };
      if (data.type === 'card-sidebar') {
        const { model: card } = data;
        return { ...initial, type: 'new', card, key: `new:${card.id}`, span: { first: 0, last: 0 } };
      }
      const { card, key, first, last } = data.item;
      const edge = (activatorEvent.target as Element).closest<HTMLElement>('[data-edge]')?.dataset.edge;
      const point = getEventCoordinates(activatorEvent);
      if (point) grabbedDay.current = getTimelinePoint(point).day;
      const type = edge === 'start' || edge === 'end' ? edge : 'move';
      return { ...initial, type, card, key, span: { first, last } };
    },
    move(drag, point) {
      const { day, y } = getTimelinePoint(point);
      const next = { ...drag, isOverSidebar: isOverSidebar(point) };
      if (drag.type === 'new') {
        const first = Math.floor(day) - 1;
        const place = isOverTimeline(point) ? findPlace(y, drag.key) : null;
        return { ...next, span: { first, last: first + NEW_BAR_DAYS - 1 }, place };
      }
      const canMove = drag.type === 'move' && allowDraggingBetweenTracks && !next.isOverSidebar;
      return {
        ...next,
        days: Math.round(day - grabbedDay.current),
        place: canMove ? findPlace(y, drag.key) : drag.place,
      };
    },
    drop: onDrop,
  });
  const onFrame = (point: DragPoint, elapsed: number) => {
    if (!drag || !scroller.current || !isOverTimeline(point)) return;
    scrollNearSides(scroller.current, point, elapsed);
    if (drag.type === 'new' || drag.type === 'move') scrollNearEnds(scroller.current, point, elapsed);
  };
  return { drag, areaProps: { ...areaProps, onFrame } };
}
