import type { Position } from '../../../model/positions/Positioning2';
import { getPositionInPositionableGroupAtIndex } from './getPositionInPositionableGroupAtIndex';

/** The place right behind a record of a list that is in order; the first place when it isn't there. */
export function getAfterPosition(
  records: readonly { readonly id: string; readonly position: Position }[],
  id: string,
): string {
  return getPositionInPositionableGroupAtIndex(records, records.findIndex((record) => record.id === id) + 1);
}
