import { closestColumn, type Point } from './findColumnPlace';

/** The distance from an edge, in pixels, within which a drag scrolls. */
const EDGE_ZONE = 48;
/** The scroll speed at and beyond the edge, in pixels per millisecond. */
const TOP_SPEED = 1;

/** Returns a speed factor: down to -1 near the start, up to 1 near the end, and 0 outside both zones. */
function getSpeedFactor(position: number, start: number, end: number): number {
  const getDepth = (distance: number) => Math.max(0, Math.min(1, 1 - distance / EDGE_ZONE));
  return getDepth(end - position) - getDepth(position - start);
}

/** Scrolls the view horizontally. `elapsed` is the number of milliseconds since the previous frame. */
export function scrollNearSides(view: Element, point: Point, elapsed: number): void {
  const { left, right } = view.getBoundingClientRect();
  view.scrollBy({ left: getSpeedFactor(point.x, left, right) * TOP_SPEED * elapsed });
}

/** Scrolls the view vertically. */
export function scrollNearEnds(view: Element, point: Point, elapsed: number): void {
  const { top, bottom } = view.getBoundingClientRect();
  view.scrollBy({ top: getSpeedFactor(point.y, top, bottom) * TOP_SPEED * elapsed });
}

/** Like `scrollNearSides`, but also scrolls the column under the pointer vertically. */
export function scrollNearEdges(view: Element, point: Point, elapsed: number): void {
  scrollNearSides(view, point, elapsed);
  const scroller = closestColumn(view, point)?.querySelector('[data-first-index]')?.parentElement;
  if (scroller) scrollNearEnds(scroller, point, elapsed);
}
