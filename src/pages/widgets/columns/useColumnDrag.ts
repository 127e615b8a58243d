import { type RefObject, useEffect } from 'react';
import { findColumnPlace, type Point } from './findColumnPlace';
import type { ColumnPlace } from './MultiColumnGroup';
import { scrollNearEdges } from './scrollNearEdges';

/** Milliseconds; a frame that took longer makes no leap. */
const LONGEST_FRAME = 50;

/** While an item is dragged, tells the place under the pointer, and scrolls when it nears an edge. */
export function useColumnDrag(
  view: RefObject<HTMLElement | null>,
  draggedId: string | undefined,
  onDragOver: (place: ColumnPlace) => void,
): void {
  useEffect(() => {
    if (draggedId === undefined) return;
    const controller = new AbortController();
    const options = { capture: true, passive: true, signal: controller.signal };
    let point: Point | undefined;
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
    const scroll = (last: number) =>
      requestAnimationFrame((now) => {
        if (controller.signal.aborted) return;
        if (view.current && point) scrollNearEdges(view.current, point, Math.min(now - last, LONGEST_FRAME));
        scroll(now);
      });
    scroll(performance.now());
    return () => controller.abort();
  }, [view, draggedId, onDragOver]);
}
