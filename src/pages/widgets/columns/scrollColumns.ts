import { scrollNearEnds, scrollNearSides } from '../../kit/drag/scrollNearEdges';
import type { DragPoint } from '../../kit/drag/trackDrag';
import { closestColumn } from './findColumnPlace';

/** Scrolls the columns sideways, and the column under the pointer up and down. */
export function scrollColumns(view: Element, point: DragPoint, elapsed: number): void {
  scrollNearSides(view, point, elapsed);
  const scroller = closestColumn(view, point)?.querySelector('[data-first-index]')?.parentElement;
  if (scroller) scrollNearEnds(scroller, point, elapsed);
}
