import { type Position, Positioning2 } from '../../../model/positions/Positioning2';

/** Returns the position that inserts a new item at the index of a sorted list. */
export function getPositionInPositionableGroupAtIndex(
  items: readonly { readonly position?: Position }[],
  index: number,
): string {
  const place = Math.max(0, Math.min(index, items.length));
  return Positioning2.getPositionBetween(items[place - 1]?.position, items[place]?.position);
}
