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

/**
 * Returns the first current row that is in view, or else the first row that is. A view that opens scrolled has its current
 * rows at the start, and would scroll back when one of them got the focus.
 */
export function findRowInView(): HTMLElement | null {
  const isInView = (row: HTMLElement) => {
    const { x, y, width, height } = row.getBoundingClientRect();
    return row.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  const find = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(`main ${selector}`)].find(isInView);
  return find(CURRENT_ROW) ?? find('[data-row-focus]') ?? null;
}
