import { type Position, Positioning2 } from '../../../model/positions/Positioning2';

interface Positioned {
  readonly id: string;
  readonly position?: Position;
}

/**
 * Returns the position edits that insert records at an index of the sorted list `others`. Neighbours whose
 * positions are equal or missing leave no room, so they get new positions too.
 */
export function getInsertPositions(others: readonly Positioned[], index: number, ids: readonly string[]) {
  const previous = others[index - 1];
  const following = others.slice(index);
  const hasRoom = ({ position }: Positioned) =>
    Positioning2.comparePositions(position, previous?.position) > 0;
  const end = following.findIndex(hasRoom) + 1 || following.length;
  const neighbourhood: Positioned[] = [
    ...(previous ? [previous] : []),
    ...ids.map((id) => ({ id })),
    ...following.slice(0, end),
  ];
  const { updated } = Positioning2.healPositionsArray(
    neighbourhood,
    ({ id }, position) => ({ id, position }),
    {
      withoutSort: true,
    },
  );
  return updated.map(({ id, position }) => ({ id, key: 'position', value: position ?? '' }) as const);
}
