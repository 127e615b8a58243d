import { minBy } from 'es-toolkit';
import type { Point } from '../../kit/drag/findUnderPointer';
import type { ColumnPlace } from './MultiColumnGroup';

/** Returns the column under the point, or else the horizontally nearest column. */
export function closestColumn(view: Element, { x }: Point): HTMLElement | undefined {
  return minBy([...view.querySelectorAll<HTMLElement>('[data-group-id]')], (column) => {
    const { left, right } = column.getBoundingClientRect();
    return Math.max(left - x, x - right);
  });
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
