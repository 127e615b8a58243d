interface ColumnDrag {
  readonly id: string;
  /** The column whose place the dragged one would take. */
  readonly overId: string | null;
}

/** Returns by how many places a column moves to preview the drop of another one. */
export function getColumnShift(
  columns: readonly { readonly id: string }[],
  index: number,
  drag: ColumnDrag | null,
): number | undefined {
  if (!drag) return undefined;
  const from = columns.findIndex(({ id }) => id === drag.id);
  const to = columns.findIndex(({ id }) => id === drag.overId);
  if (from === -1 || to === -1) return 0;
  if (index === from) return to - from;
  return index >= Math.min(from, to) && index <= Math.max(from, to) ? Math.sign(from - to) : 0;
}
