import { useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import type { Point } from './findColumnPlace';
import { continueDrag, type DragPoint } from './scrollNearEdges';

/** Caps the elapsed time of a frame, so that a slow frame doesn't make the scroll position jump. */
const MAX_FRAME_MS = 50;

interface DragPointerHandlers {
  /** Called whenever something else may have come under the pointer. */
  readonly onPoint: (point: Point) => void;
  /** Called on every frame, with the number of milliseconds since the previous one. */
  readonly onFrame: (point: DragPoint, elapsed: number) => void;
}

/** The release of the button after a cancelled drag is a click, which would open what was being dragged. */
function ignoreNextClick(): void {
  const controller = new AbortController();
  const options = { capture: true, signal: controller.signal };
  window.addEventListener('click', (event) => event.stopPropagation(), options);
  // The click follows the release in the same task.
  window.addEventListener('pointerup', () => setTimeout(() => controller.abort()), options);
}

/** Follows the pointer during a drag. */
export function useDragPointer(isDragging: boolean, handlers: DragPointerHandlers): void {
  const latest = useLatest(handlers);
  useEffect(() => {
    if (!isDragging) return;
    const controller = new AbortController();
    const options = { capture: true, passive: true, signal: controller.signal };
    let point: DragPoint | undefined;
    const report = () => point && latest.current.onPoint(point);
    const move = ({ clientX: x, clientY: y }: PointerEvent) => {
      point = continueDrag(point, { x, y });
      report();
    };
    window.addEventListener('pointermove', move, options);
    // Auto-scrolling changes the position under the pointer even when the pointer doesn't move.
    window.addEventListener('scroll', report, options);
    // Escape cancels the drag. Marking it as handled keeps it from also ending the selection mode.
    const claimEscape = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      event.preventDefault();
      ignoreNextClick();
    };
    window.addEventListener('keydown', claimEscape, { ...options, passive: false });
    const requestFrame = (last: number) =>
      requestAnimationFrame((now) => {
        if (controller.signal.aborted) return;
        if (point) latest.current.onFrame(point, Math.min(now - last, MAX_FRAME_MS));
        requestFrame(now);
      });
    requestFrame(performance.now());
    return () => controller.abort();
  }, [isDragging, latest]);
}
