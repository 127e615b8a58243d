import type { DragPoint } from './trackDrag';

/** Marks a list that scrolls when one of its items is dragged to its upper or lower edge. */
export const SCROLLABLE_CONTAINER_CLASSNAME = 'u-scrolls-on-drag';

/** The distance from an edge, in pixels, within which a drag scrolls. */
const EDGE_ZONE = 48;
/**
 * The distance towards an edge, in pixels, from which a drag scrolls. Otherwise, what is picked up near an edge would
 * be carried away at once.
 */
const MIN_APPROACH = 12;
/** The scroll speed at and beyond the edge, in pixels per millisecond. */
const TOP_SPEED = 1;

/** Returns a speed factor: down to -1 near the start, up to 1 near the end, and 0 outside both zones. */
function getSpeedFactor(axis: 'x' | 'y', point: DragPoint, start: number, end: number): number {
  const position = point[axis];
  const getDepth = (distance: number, approach: number) =>
    approach < MIN_APPROACH ? 0 : Math.max(0, Math.min(1, 1 - distance / EDGE_ZONE));
  const toStart = getDepth(position - start, point.max[axis] - position);
  return getDepth(end - position, position - point.min[axis]) - toStart;
}

/** Scrolls the view horizontally. `elapsed` is the number of milliseconds since the previous frame. */
export function scrollNearSides(view: Element, point: DragPoint, elapsed: number): void {
  const { left, right } = view.getBoundingClientRect();
  view.scrollBy({ left: getSpeedFactor('x', point, left, right) * TOP_SPEED * elapsed });
}

/** Scrolls the view vertically. `coveredHeight` is what a sticky header covers at its top, in pixels. */
export function scrollNearEnds(view: Element, point: DragPoint, elapsed: number, coveredHeight = 0): void {
  const { top, bottom } = view.getBoundingClientRect();
  view.scrollBy({ top: getSpeedFactor('y', point, top + coveredHeight, bottom) * TOP_SPEED * elapsed });
}
