import { type Position, Positioning2 } from '../../../model/positions/Positioning2';

interface Sibling {
  readonly id: string;
  readonly position: Position;
  /** 0 until the service has received the record. */
  readonly creationDate: number;
}

/**
 * Orders the records of a list, such as the cards of a section, by position. Two members who add one at the same
 * moment produce equal positions; the older record then comes first, so that both see the same order. Records that were
 * pasted or imported together are equally old.
 */
export function compareSiblings(a: Sibling, b: Sibling): number {
  return (
    Positioning2.comparePositionProperty(a, b) ||
    (a.creationDate || Number.MAX_SAFE_INTEGER) - (b.creationDate || Number.MAX_SAFE_INTEGER) ||
    (a.id < b.id ? -1 : Number(a.id > b.id))
  );
}
