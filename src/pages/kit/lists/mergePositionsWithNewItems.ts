import { ItemStatus } from './ItemStatus';

export type ItemId = string | number;

export interface ItemPosition {
  readonly itemId: ItemId;
  readonly status: ItemStatus;
}

/** A range of row indexes; `end` is exclusive. */
export interface IndexRange {
  readonly start: number;
  readonly end: number;
}

export function isIndexInRange(index: number, { start, end }: IndexRange): boolean {
  return start <= index && index < end;
}

/**
 * Groups the removed rows by the ID of the nearest remaining row above them, or undefined if there is none.
 */
function groupRemovedRows(positions: readonly ItemPosition[], ids: ReadonlySet<ItemId>) {
  const removed = new Map<ItemId | undefined, ItemId[]>();
  let above: ItemId | undefined;
  for (const { itemId } of positions) {
    if (ids.has(itemId)) {
      above = itemId;
      continue;
    }
    const siblings = removed.get(above);
    if (siblings) siblings.push(itemId);
    else removed.set(above, [itemId]);
  }
  return removed;
}

/**
 * Returns the rows of a changed list: added items are marked NEW, and removed items stay in place marked
 * DELETED. Rows outside `renderedRange` are added and removed without animation. New rows from
 * `scrollLoadingIndex` on (unless it is -1) were loaded by scrolling and are not animated either.
 */
export function mergePositionsWithNewItems(
  positions: readonly ItemPosition[],
  items: readonly { readonly id: ItemId }[],
  renderedRange: IndexRange,
  scrollLoadingIndex: number,
): ItemPosition[] {
  const old = new Map(positions.map((position) => [position.itemId, position]));
  const removed = groupRemovedRows(positions, new Set(items.map(({ id }) => id)));
  const merged: ItemPosition[] = [];

  const addRemovedBelow = (above: ItemId | undefined) => {
    for (const itemId of removed.get(above) ?? []) {
      if (isIndexInRange(merged.length, renderedRange)) merged.push({ itemId, status: ItemStatus.DELETED });
    }
  };

  addRemovedBelow(undefined);
  for (const [index, { id }] of items.entries()) {
    const isLoaded = scrollLoadingIndex !== -1 && index >= scrollLoadingIndex;
    const isAnimated = !isLoaded && isIndexInRange(merged.length, renderedRange);
    merged.push(old.get(id) ?? { itemId: id, status: isAnimated ? ItemStatus.NEW : ItemStatus.NONE });
    addRemovedBelow(id);
  }
  return merged;
}
