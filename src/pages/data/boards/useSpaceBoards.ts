/*
 * Combines the synced workspaces, boards and sections into a list of workspaces with their boards.
 * The boards are filtered and sorted once, then distributed over the workspaces, which keep the
 * order of the `spaces` map.
 */
import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { sectionSelectors } from '../sections/sectionSelectors';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import { filterActiveBoards } from './activeBoards';

interface SpaceWithBoards {
  readonly space: SpaceRecord;
  readonly boards: readonly BoardRecord[];
}

/**
 * Returns the boards that the user can add a card to, grouped by workspace. Without `spaceId`, every
 * workspace that has such a board is included.
 */
export function useSpaceBoards(
  spaceId?: string | null,
  firstBoardId?: string | null,
): readonly SpaceWithBoards[] {
  const spaces = useSyncSpaces();
  const allBoards = useSyncQueryAll('board');
  const { allMap: sections } = useAtomValue(sectionSelectors.groupedByBoardId);
  return useMemo(() => {
    // As 1 or 0, the flag can be subtracted: the board with `firstBoardId` gives -1 against any
    // other and moves ahead, while two other boards give 0 and are compared by position.
    const isFirst = ({ id }: BoardRecord) => Number(id === firstBoardId);
    const boards = [...filterActiveBoards(spaces, allBoards).values()]
      .filter(({ id, boardPermissions }) => boardPermissions.includes('edit_board') && sections.has(id))
      .sort((a, b) => isFirst(b) - isFirst(a) || Positioning2.comparePositionProperty(a, b));
    // Filtering keeps the order, so no group has to be sorted again.
    return [...spaces.values()]
      .filter(({ id }) => !spaceId || id === spaceId)
      .map((space) => ({ space, boards: boards.filter((board) => board.spaceId === space.id) }))
      .filter((entry) => entry.boards.length > 0);
  }, [spaces, allBoards, sections, spaceId, firstBoardId]);
}
