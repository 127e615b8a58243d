import { useCallback, useEffect, useMemo, useState } from 'react';
import { BoardRecord, isBoardRecord } from '../../../../model/records/BoardRecord';
import { GroceryBoardRecord } from '../../../../model/records/GroceryBoardRecord';
import { useSyncGetBoardsBySpace } from '../../../data/boards/useSyncGetBoardsBySpace';
import { toDictionary } from '../../../data/store/groupedAtoms';
import {
  calculateUserIdToHisSoleAdminBoards,
  calculateUserIdToHisSoleMemberBoards,
} from '../../../data/workspaces/soleBoards';
import type { SpaceBoard } from '../../../data/workspaces/useSyncSpaceBoards';
import { useRequestErrorToast } from '../useRequestErrorToast';

function groupByUserId(boards: readonly SpaceBoard[]): ReadonlyMap<string, readonly SpaceBoard[]> {
  const groups = new Map<string, SpaceBoard[]>();
  for (const [userId, sole] of [
    ...calculateUserIdToHisSoleAdminBoards(toDictionary(boards.filter(isBoardRecord))),
    ...calculateUserIdToHisSoleMemberBoards(toDictionary(boards.filter((board) => !isBoardRecord(board)))),
  ]) {
    groups.set(userId, [...(groups.get(userId) ?? []), ...sole]);
  }
  return groups;
}

/**
 * Finds, for each member, the boards of which they are the only admin and the grocery boards of which they are
 * the only member. The boards are fetched, because the store has only those that the user belongs to.
 */
export function useSoleBoards(spaceId: string) {
  const { fetch } = useSyncGetBoardsBySpace();
  const showError = useRequestErrorToast();
  const [boards, setBoards] = useState<readonly SpaceBoard[] | null>(null);

  useEffect(() => {
    let isCurrent = true;
    fetch(spaceId, { includePrivate: true, includeGrocery: true }).then(
      ({ board, groceryBoard }) => {
        if (!isCurrent) return;
        setBoards([
          ...board.map((data) => BoardRecord.create(data)),
          ...groceryBoard.map((data) => GroceryBoardRecord.create(data)),
        ]);
      },
      (error) => {
        if (!isCurrent) return;
        showError(error);
        // The members can still be listed: the service refuses to remove one whom a board needs.
        setBoards([]);
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [fetch, spaceId, showError]);

  return {
    isFetchingBoards: boards === null,
    soleBoardsByUserId: useMemo(() => groupByUserId(boards ?? []), [boards]),
    /** Call this when a board has a second admin or has been archived. */
    markResolved: useCallback(
      ({ id }: SpaceBoard) => setBoards((last) => last?.filter((board) => board.id !== id) ?? null),
      [],
    ),
  };
}
