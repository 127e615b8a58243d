/** The row of a list that Tab reaches. The arrow keys move the focus from there. */
export const CURRENT_ROW = '[data-row-focus]:not([tabindex="-1"])';

/** Returns the current row of the innermost list around the place. */
export function findNearestRow(place: Element | null | undefined): HTMLElement | null {
  return place?.closest('main')
    ? (place.querySelector<HTMLElement>(CURRENT_ROW) ?? findNearestRow(place.parentElement))
    : null;
}
