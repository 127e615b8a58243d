import type { Point } from './findUnderPointer';
import { ignoreClickOfPress } from './ignoreClickOfPress';

/**
 * How far the pointer can slip while it clicks, in pixels. A drag starts beyond that, because it swallows the click.
 */
export const DRAG_DISTANCE = 8;
/** Caps the elapsed time of a frame, so that a slow frame doesn't make the scroll position jump. */
const MAX_FRAME_MS = 50;

/** Where the pointer is during a drag, and the bounds of its way there. */
export interface DragPoint extends Point {
  readonly min: Point;
  readonly max: Point;
}

export interface DragTracking {
  /** Called whenever something else may have come under the pointer. */
  readonly onPoint: (point: Point) => void;
  /** Called on every frame, with the number of milliseconds since the previous one, to scroll near the edges. */
  readonly onFrame: (point: DragPoint, elapsed: number) => void;
  readonly onEscape?: () => void;
}

function extend({ min, max }: Pick<DragPoint, 'min' | 'max'>, { x, y }: Point): DragPoint {
  return {
    x,
    y,
    min: { x: Math.min(min.x, x), y: Math.min(min.y, y) },
    max: { x: Math.max(max.x, x), y: Math.max(max.y, y) },
  };
}

/**
 * Follows the pointer from the moment a press has become a drag until `signal` is aborted. Until then, Escape does
 * nothing but cancel the drag, other keys do nothing, and the release of the button is no click. `path` holds the known
 * positions of the pointer since the press.
 */
export function trackDrag(
  path: readonly [Point, ...Point[]],
  { onPoint, onFrame, onEscape }: DragTracking,
  signal: AbortSignal,
): void {
  const options = { capture: true, passive: true, signal };
  let point = path.reduce<DragPoint>(extend, { ...path[0], min: path[0], max: path[0] });
  window.addEventListener(
    'pointermove',
    ({ clientX: x, clientY: y }) => {
      point = extend(point, { x, y });
      onPoint(point);
    },
    options,
  );
  // Scrolling changes what is under the pointer even when the pointer doesn't move.
  window.addEventListener('scroll', () => onPoint(point), options);

  window.addEventListener(
    'keydown',
    (event) => {
      // Marking Escape as handled keeps it from also closing a dialog or ending the selection mode.
      event.preventDefault();
      if (event.key === 'Escape') onEscape?.();
      // A shortcut would open a dialog over the drop target, or change the list or the selection that is being moved.
      else event.stopPropagation();
    },
    { capture: true, signal },
  );
  // After a cancelled drag too, the release would open what was being dragged.
  ignoreClickOfPress();

  let last = performance.now();
  const requestFrame = () =>
    requestAnimationFrame((now) => {
      if (signal.aborted) return;
      onFrame(point, Math.min(now - last, MAX_FRAME_MS));
      last = now;
      requestFrame();
    });
  requestFrame();
}
