import type { Position } from '../../../model/positions/Positioning2';
import { getPositionInPositionableGroupAtIndex } from './getPositionInPositionableGroupAtIndex';

/**
 * Returns the position right after a record in a sorted list, or the first position if it is not in the list.
 */
export function getAfterPosition(
  records: readonly { readonly id: string; readonly position: Position }[],
  id: string,
): string {
  return getPositionInPositionableGroupAtIndex(records, records.findIndex((record) => record.id === id) + 1);
}
