import type { DragStartEvent } from '@dnd-kit/core';
import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import type { Point } from './findUnderPointer';

interface DragOptions<Drag> {
  start: (event: DragStartEvent) => Drag;
  /** Returns the drag with the target that is now under the pointer. */
  move: (drag: Drag, point: Point) => Drag;
  drop: (drag: Drag) => void;
}

/**
 * Holds what is being dragged and where a drop would put it. Spread `areaProps` onto the view's `DragArea`. The view
 * shows `drag` as a preview, and writes nothing before the drop.
 */
export function useDrag<Drag extends object>({ start, move, drop }: DragOptions<Drag>) {
  const [drag, setDrag] = useState<Drag | null>(null);
  const areaProps = {
    onDragStart: (event: DragStartEvent) => setDrag(start(event)),
    onPoint(point: Point) {
      if (!drag) return;
      const next = move(drag, point);
      if (!isEqual(next, drag)) setDrag(next);
    },
    onDragEnd() {
      setDrag(null);
      if (drag) drop(drag);
    },
    onDragCancel: () => setDrag(null),
  };
  return { drag, areaProps };
}
