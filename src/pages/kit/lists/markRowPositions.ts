/**
 * Tells screen readers how many rows a virtualised list has, and the place of each rendered row. Writing this to the
 * elements spares the rows a render whenever the length changes.
 */
export function markRowPositions(
  list: Element | null,
  count: number,
  getIndex: (row: HTMLElement, offset: number) => number,
): void {
  for (const [offset, row] of [...(list?.children ?? [])].entries()) {
    const position = String(getIndex(row as HTMLElement, offset) + 1);
    if (row.ariaPosInSet !== position) row.ariaPosInSet = position;
    if (row.ariaSetSize !== String(count)) row.ariaSetSize = String(count);
  }
}
