import { type RefObject, useEffect } from 'react';
import { findColumnPlace } from './findColumnPlace';
import type { ColumnPlace } from './MultiColumnGroup';

/** While an item is dragged, tells the place under the pointer. */
export function useColumnDrag(
  view: RefObject<HTMLElement | null>,
  draggedId: string | undefined,
  onDragOver: (place: ColumnPlace) => void,
): void {
  useEffect(() => {
    if (draggedId === undefined) return;
    const controller = new AbortController();
    const options = { capture: true, passive: true, signal: controller.signal };
    let point: { x: number; y: number } | undefined;
    const follow = () => {
      const place = view.current && point && findColumnPlace(view.current, point, draggedId);
      if (place) onDragOver(place);
    };
    const move = ({ clientX: x, clientY: y }: PointerEvent) => {
      point = { x, y };
      follow();
    };
    window.addEventListener('pointermove', move, options);
    // Near an edge the columns scroll under a pointer that rests.
    window.addEventListener('scroll', follow, options);
    return () => controller.abort();
  }, [view, draggedId, onDragOver]);
}
