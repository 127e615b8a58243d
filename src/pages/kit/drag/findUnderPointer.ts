import { clamp } from 'es-toolkit';
import { findLayer } from '../overlays/layerOrigins';

/** A position in the viewport, in pixels. */
export interface Point {
  readonly x: number;
  readonly y: number;
}

/** Returns what is under the pointer, except for the dragged copy, which is in a layer of its own. */
export function findUnderPointer({ x, y }: Point): Element | undefined {
  return document.elementsFromPoint(x, y).find((element) => !findLayer(element));
}

/** Whether the pointer is over something next to the view or on top of it, such as the sidebar. */
export function isBesideView(view: Element, { x, y }: Point): boolean {
  const { top, bottom } = view.getBoundingClientRect();
  // The pointer can leave the window during a drag, and then counts as being at its edge.
  const hit = findUnderPointer({
    x: clamp(x, 0, window.innerWidth - 1),
    y: clamp(y, top + 1, bottom - 1),
  });
  return hit !== undefined && !view.contains(hit) && !hit.contains(view);
}
