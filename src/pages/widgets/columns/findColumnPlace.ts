import { clamp, minBy } from 'es-toolkit';
import { findLayer } from '../../kit/overlays/layerOrigins';
import type { ColumnPlace } from './MultiColumnGroup';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** Returns the column under the point, or else the horizontally nearest column. */
export function closestColumn(view: Element, { x }: Point): HTMLElement | undefined {
  return minBy([...view.querySelectorAll<HTMLElement>('[data-group-id]')], (column) => {
    const { left, right } = column.getBoundingClientRect();
    return Math.max(left - x, x - right);
  });
}

/** Whether the point is over something next to the columns or on top of them, such as the sidebar. */
export function isBesideView(view: Element, { x, y }: Point): boolean {
  const { top, bottom } = view.getBoundingClientRect();
  // The pointer can leave the window during a drag, and then counts as being at its edge.
  const xInWindow = clamp(x, 0, window.innerWidth - 1);
  // The dragged item is under the pointer too, in a layer of its own.
  const hit = document
    .elementsFromPoint(xInWindow, clamp(y, top + 1, bottom - 1))
    .find((element) => !findLayer(element));
  return hit !== undefined && !view.contains(hit) && !hit.contains(view);
}

/**
 * Returns the drop position for the point: below every other item whose centre is above the point. It uses
 * layout positions, because the positions of items that are still animating would make the result flicker.
 */
export function findColumnPlace(view: Element, point: Point, draggedId: string): ColumnPlace | undefined {
  const column = closestColumn(view, point);
  const groupId = column?.dataset.groupId;
  const list = column?.querySelector('[data-first-index]');
  if (groupId === undefined || !list?.parentElement) return undefined;
  // Items that are scrolled out of the viewport are not drop targets.
  const viewport = list.parentElement.getBoundingClientRect();
  const y = Math.max(viewport.top, Math.min(point.y, viewport.bottom)) - list.getBoundingClientRect().top;
  const above = [...(list.children as Iterable<HTMLElement>)].filter(
    (item) => item.dataset.itemId !== draggedId && item.offsetTop + item.offsetHeight / 2 < y,
  );
  return { groupId, index: Number(list.getAttribute('data-first-index')) + above.length };
}
