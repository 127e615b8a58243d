import { type DndContextProps, type DragStartEvent, useSensors } from '@dnd-kit/core';
import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { findLayer } from '../../kit/overlays/layerOrigins';
import { SILENT_DRAG, usePointerSensor } from '../../kit/utils/dragDefaults';
import type { Point } from '../columns/findColumnPlace';
import type { DragPoint } from '../columns/scrollNearEdges';
import { useDragPointer } from '../columns/useDragPointer';

/** The view finds the target itself, as dnd-kit would measure every day and card on each move. */
const NO_TARGETS = () => [];
const ACCESSIBILITY = { ...SILENT_DRAG, restoreFocus: false };

/** Returns what is under the pointer, except for the dragged card, which is in a layer of its own. */
export function findUnderPointer({ x, y }: Point): Element | undefined {
  return document.elementsFromPoint(x, y).find((element) => !findLayer(element));
}

interface CardDragOptions<Drag> {
  start: (event: DragStartEvent) => Drag;
  /** Returns the drag with the target that is now under the pointer. */
  move: (drag: Drag, point: Point) => Drag;
  /** Called on every frame with the number of milliseconds since the previous one, to scroll near the edges. */
  scroll?: (drag: Drag, point: DragPoint, elapsed: number) => void;
  drop: (drag: Drag) => void;
}

/** Tracks a drag in a calendar or timeline. Spread `dndProps` onto the view's `DndContext`. */
export function useCardDrag<Drag extends object>({ start, move, scroll, drop }: CardDragOptions<Drag>) {
  const [drag, setDrag] = useState<Drag | null>(null);
  const sensors = useSensors(usePointerSensor());
  useDragPointer(drag !== null, {
    onPoint(point) {
      if (!drag) return;
      const next = move(drag, point);
      if (!isEqual(next, drag)) setDrag(next);
    },
    onFrame(point, elapsed) {
      if (drag) scroll?.(drag, point, elapsed);
    },
  });
  const dndProps = {
    sensors,
    onDragStart: useStableCallback((event: DragStartEvent) => setDrag(start(event))),
    onDragEnd: useStableCallback(() => {
      setDrag(null);
      if (drag) drop(drag);
    }),
    onDragCancel: useStableCallback(() => setDrag(null)),
    collisionDetection: NO_TARGETS,
    accessibility: ACCESSIBILITY,
    autoScroll: false,
  } satisfies DndContextProps;
  return { drag, dndProps };
}
