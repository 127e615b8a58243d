import { closestColumn, type Point } from './findColumnPlace';

/** Pixels from an edge in which a drag scrolls. */
const ZONE = 48;
/** Pixels a millisecond, at the edge and beyond. */
const TOP_SPEED = 1;

/** From -1 at the start to 1 at the end, and 0 in between. */
function getPull(position: number, start: number, end: number): number {
  const getDepth = (distance: number) => Math.max(0, Math.min(1, 1 - distance / ZONE));
  return getDepth(end - position) - getDepth(position - start);
}

/** Scrolls the view sideways and the column under the pointer up or down, as far as they go in `elapsed` milliseconds. */
export function scrollNearEdges(view: Element, point: Point, elapsed: number): void {
  const { left, right } = view.getBoundingClientRect();
  view.scrollBy({ left: getPull(point.x, left, right) * TOP_SPEED * elapsed });
  const scroller = closestColumn(view, point)?.querySelector('[data-first-index]')?.parentElement;
  if (!scroller) return;
  const { top, bottom } = scroller.getBoundingClientRect();
  scroller.scrollBy({ top: getPull(point.y, top, bottom) * TOP_SPEED * elapsed });
}
