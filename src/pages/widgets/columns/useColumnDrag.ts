import type { RefObject } from 'react';
import { findColumnPlace, isBesideView } from './findColumnPlace';
import type { ColumnPlace } from './MultiColumnGroup';
import { scrollNearEdges } from './scrollNearEdges';
import { useDragPointer } from './useDragPointer';

/** During a drag, reports the drop position under the pointer and scrolls when the pointer nears an edge. */
export function useColumnDrag(
  view: RefObject<HTMLElement | null>,
  draggedId: string | undefined,
  onDragOver: (place: ColumnPlace | null) => void,
): void {
  useDragPointer(draggedId !== undefined, {
    onPoint(point) {
      if (!view.current || draggedId === undefined) return;
      if (isBesideView(view.current, point)) return onDragOver(null);
      const place = findColumnPlace(view.current, point, draggedId);
      if (place) onDragOver(place);
    },
    onFrame: (point, elapsed) => view.current && scrollNearEdges(view.current, point, elapsed),
  });
}
