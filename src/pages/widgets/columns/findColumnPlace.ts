import { minBy } from 'es-toolkit';
import type { ColumnPlace } from './MultiColumnGroup';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** The column under the point, or else the one that is least far to the side. */
export function closestColumn(view: Element, { x }: Point): HTMLElement | undefined {
  return minBy([...view.querySelectorAll<HTMLElement>('[data-group-id]')], (column) => {
    const { left, right } = column.getBoundingClientRect();
    return Math.max(left - x, x - right);
  });
}

/**
 * Where the dragged item lands when it is let go at the point: below all others whose middle lies above it.
 * Items count by where they are laid out. One that is still sliding there would make the place flicker.
 */
export function findColumnPlace(view: Element, point: Point, draggedId: string): ColumnPlace | undefined {
  const column = closestColumn(view, point);
  const groupId = column?.dataset.groupId;
  const list = column?.querySelector('[data-first-index]');
  if (groupId === undefined || !list?.parentElement) return undefined;
  // What is scrolled out of sight is no target.
  const seen = list.parentElement.getBoundingClientRect();
  const y = Math.max(seen.top, Math.min(point.y, seen.bottom)) - list.getBoundingClientRect().top;
  const above = [...(list.children as Iterable<HTMLElement>)].filter(
    (item) => item.dataset.itemId !== draggedId && item.offsetTop + item.offsetHeight / 2 < y,
  );
  return { groupId, index: Number(list.getAttribute('data-first-index')) + above.length };
}
