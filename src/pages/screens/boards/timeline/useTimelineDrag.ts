import { type DragStartEvent, useSensors } from '@dnd-kit/core';
import { getEventCoordinates } from '@dnd-kit/utilities';
import { clamp, isEqual } from 'es-toolkit';
import { type RefObject, useState } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { findLayer } from '../../../kit/overlays/layerOrigins';
import { SILENT_DRAG, usePointerSensor } from '../../../kit/utils/dragDefaults';
import type { CardDragData } from '../../../widgets/boardCalendar/CalendarDraggable';
import { isOverSidePanel } from '../../../widgets/calendarGrid/CalendarSidePanel';
import type { Point } from '../../../widgets/columns/findColumnPlace';
import { scrollNearEnds, scrollNearSides } from '../../../widgets/columns/scrollNearEdges';
import { useDragPointer } from '../../../widgets/columns/useDragPointer';
import type { TimelineDrag, TrackPlace } from './timelineDrag';
import { getRowAt, type TimelineItem, type TrackLayout } from './timelineTracks';

/** The data that a bar attaches to its drag. */
export interface BarDragData {
  readonly type: 'drag';
  readonly item: TimelineItem;
}

/** A card that is dragged in from the side bar gets this many days. */
const NEW_BAR_DAYS = 3;

/** The target is computed from the layout, as dnd-kit would measure every bar on each move. */
const NO_TARGETS = () => [];
const ACCESSIBILITY = { ...SILENT_DRAG, restoreFocus: false };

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
  canChangeTrack: boolean;
  onDrop: (drag: TimelineDrag) => void;
}

/** Tracks the bar or card that is being dragged, and what a drop would change. */
export function useTimelineDrag(options: TimelineDragOptions) {
  const { scroller, getTimelinePoint, canChangeTrack, onDrop } = options;
  const [drag, setDrag] = useState<TimelineDrag | null>(null);
  /** The day on which the pointer picked up the bar. */
  const [grabbedDay, setGrabbedDay] = useState(0);
  const sensors = useSensors(usePointerSensor());

  const findPlace = (y: number, key: string): TrackPlace | null => {
    const layout = options.getLayout();
    const target = layout.find(({ bottom }) => y < bottom) ?? layout.at(-1);
    if (!target) return null;
    const others = target.track.items.filter((item) => item.key !== key);
    return { trackId: target.track.id, index: clamp(getRowAt(target, y), 0, others.length) };
  };
  const isOver = (element: Element | null | undefined, { x, y }: Point) => {
    const box = element?.getBoundingClientRect();
    return !!box && x >= box.left && x <= box.right && y >= box.top && y <= box.bottom;
  };
  const isOverSidebar = ({ x, y }: Point) => {
    const hit = document.elementsFromPoint(x, y).find((element) => !findLayer(element));
    return !!hit && isOverSidePanel(hit);
  };

  useDragPointer(drag !== null, {
    onPoint(point) {
      if (!drag) return;
      const overSidebar = isOverSidebar(point);
      const { day, y } = getTimelinePoint(point);
      let next: TimelineDrag = { ...drag, isOverSidebar: overSidebar };
      if (drag.type === 'new') {
        const first = Math.floor(day) - 1;
        const place = isOver(scroller.current, point) && !overSidebar ? findPlace(y, drag.key) : null;
        next = { ...next, span: { first, last: first + NEW_BAR_DAYS - 1 }, place };
      } else {
        next = { ...next, days: Math.round(day - grabbedDay) };
        if (drag.type === 'move' && canChangeTrack && !overSidebar)
          next = { ...next, place: findPlace(y, drag.key) };
      }
      if (!isEqual(next, drag)) setDrag(next);
    },
    onFrame(point, elapsed) {
      if (!drag || !scroller.current || !isOver(scroller.current, point) || isOverSidebar(point)) return;
      scrollNearSides(scroller.current, point, elapsed);
      if (drag.type === 'new' || drag.type === 'move') scrollNearEnds(scroller.current, point, elapsed);
    },
  });

  const onDragStart = useStableCallback(({ active, activatorEvent }: DragStartEvent) => {
    const data = active.data.current as BarDragData | CardDragData;
    const initial = { days: 0, place: null, isOverSidebar: false };
    if (data.type === 'card-sidebar') {
      const { model: card } = data;
      setDrag({ ...initial, type: 'new', card, key: `new:${card.id}`, span: { first: 0, last: 0 } });
      return;
    }
    const { card, key, first, last } = data.item;
    const edge = (activatorEvent.target as Element).closest<HTMLElement>('[data-edge]')?.dataset.edge;
    const point = getEventCoordinates(activatorEvent);
    if (point) setGrabbedDay(getTimelinePoint(point).day);
    const type = edge === 'start' || edge === 'end' ? edge : 'move';
    setDrag({ ...initial, type, card, key, span: { first, last } });
  });
  const onDragEnd = useStableCallback(() => {
    setDrag(null);
    if (drag) onDrop(drag);
  });
  const onDragCancel = useStableCallback(() => setDrag(null));
  return {
    drag,
    dndProps: {
      sensors,
      onDragStart,
      onDragEnd,
      onDragCancel,
      collisionDetection: NO_TARGETS,
      accessibility: ACCESSIBILITY,
      autoScroll: false,
    },
  };
}
