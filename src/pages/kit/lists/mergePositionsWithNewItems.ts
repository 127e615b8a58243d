import { ItemStatus } from './ItemStatus';

export type ItemId = string | number;

export interface ItemPosition {
  readonly itemId: ItemId;
  readonly status: ItemStatus;
}

/** Row indexes; `end` is the first one outside. */
export interface IndexRange {
  readonly start: number;
  readonly end: number;
}

export function isIndexInRange(index: number, { start, end }: IndexRange): boolean {
  return start <= index && index < end;
}

/** By the id of the row above them, those whose items are gone; undefined stands for the top. */
function groupGone(positions: readonly ItemPosition[], ids: ReadonlySet<ItemId>) {
  const gone = new Map<ItemId | undefined, ItemId[]>();
  let above: ItemId | undefined;
  for (const { itemId } of positions) {
    if (ids.has(itemId)) {
      above = itemId;
      continue;
    }
    const siblings = gone.get(above);
    if (siblings) siblings.push(itemId);
    else gone.set(above, [itemId]);
  }
  return gone;
}

/**
 * The rows of a changed list: new ones grow in, those whose items are gone collapse where they were.
 * Rows out of sight come and go at once, and so do those from `scrollLoadingIndex` on, unless it is -1:
 * they were loaded by scrolling.
 */
export function mergePositionsWithNewItems(
  positions: readonly ItemPosition[],
  items: readonly { readonly id: ItemId }[],
  drawn: IndexRange,
  scrollLoadingIndex: number,
): ItemPosition[] {
  const old = new Map(positions.map((position) => [position.itemId, position]));
  const gone = groupGone(positions, new Set(items.map(({ id }) => id)));
  const merged: ItemPosition[] = [];

  const addGoneBelow = (above: ItemId | undefined) => {
    for (const itemId of gone.get(above) ?? []) {
      if (isIndexInRange(merged.length, drawn)) merged.push({ itemId, status: ItemStatus.DELETED });
    }
  };

  addGoneBelow(undefined);
  for (const [index, { id }] of items.entries()) {
    const isLoaded = scrollLoadingIndex !== -1 && index >= scrollLoadingIndex;
    const growsIn = !isLoaded && isIndexInRange(merged.length, drawn);
    merged.push(old.get(id) ?? { itemId: id, status: growsIn ? ItemStatus.NEW : ItemStatus.NONE });
    addGoneBelow(id);
  }
  return merged;
}
