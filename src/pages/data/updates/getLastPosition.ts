import { Positioning2 } from '../../../model/positions/Positioning2';

/** Returns a position after all the given records. */
export function getLastPosition(records: Iterable<{ readonly position: string | null }>): string {
  return Positioning2.getNewLast(Positioning2.getModelWithMaxPosition(records)?.position);
}

/**
 * Returns a position for a record that is added after its parent has left the store together with the other records, for
 * example because another member has archived it. The position is after all records that were added one after the other,
 * and leaves room for more.
 */
export function getLastPositionIfUnknown(
  isParentStored: boolean,
  siblings: readonly unknown[],
): string | undefined {
  return isParentStored || siblings.length > 0 ? undefined : 'f000';
}
