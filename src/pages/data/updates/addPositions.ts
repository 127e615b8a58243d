import { type Position, Positioning2 } from '../../../model/positions/Positioning2';

/** Gives new records that have no siblings yet their positions, in the order of the list. */
export function addPositions<Item extends object>(items: readonly Item[]): (Item & { position: string })[] {
  let position: Position = null;
  return items.map((item) => {
    position = Positioning2.getNewLast(position);
    return { ...item, position };
  });
}
