/** The row of a list that Tab reaches. The arrow keys move the focus from there. */
export const CURRENT_ROW = '[data-row-focus]:not([tabindex="-1"])';

/** Returns the row of the opened task, or else the current row, of the innermost list around the place. */
export function findNearestRow(place: Element | null | undefined): HTMLElement | null {
  if (!place?.closest('main')) return null;
  return (
    place.querySelector<HTMLElement>('[data-row-focus][aria-current]') ??
    place.querySelector<HTMLElement>(CURRENT_ROW) ??
    findNearestRow(place.parentElement)
  );
}
