import { type RefObject, useEffect } from 'react';
import { findColumnPlace, isBesideView, type Point } from './findColumnPlace';
import type { ColumnPlace } from './MultiColumnGroup';
import { scrollNearEdges } from './scrollNearEdges';

/** Caps the elapsed time of a frame, so that a slow frame doesn't make the scroll position jump. */
const MAX_FRAME_MS = 50;

/** During a drag, reports the drop position under the pointer and scrolls when the pointer nears an edge. */
export function useColumnDrag(
  view: RefObject<HTMLElement | null>,
  draggedId: string | undefined,
  onDragOver: (place: ColumnPlace | null) => void,
): void {
  useEffect(() => {
    if (draggedId === undefined) return;
    const controller = new AbortController();
    const options = { capture: true, passive: true, signal: controller.signal };
    let point: Point | undefined;
    const reportPlace = () => {
      if (!view.current || !point) return;
      if (isBesideView(view.current, point)) return onDragOver(null);
      const place = findColumnPlace(view.current, point, draggedId);
      if (place) onDragOver(place);
    };
    const move = ({ clientX: x, clientY: y }: PointerEvent) => {
      point = { x, y };
      reportPlace();
    };
    window.addEventListener('pointermove', move, options);
    // Auto-scrolling changes the position under the pointer even when the pointer doesn't move.
    window.addEventListener('scroll', reportPlace, options);
    const scroll = (last: number) =>
      requestAnimationFrame((now) => {
        if (controller.signal.aborted) return;
        if (view.current && point) scrollNearEdges(view.current, point, Math.min(now - last, MAX_FRAME_MS));
        scroll(now);
      });
    scroll(performance.now());
    return () => controller.abort();
  }, [view, draggedId, onDragOver]);
}
