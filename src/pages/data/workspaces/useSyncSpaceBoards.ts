/*
 * Reads a workspace's active boards and grocery boards as one sorted list and repairs their
 * positions. The hook subscribes to the list, while an effect runs `healPositions` through the
 * store writer. Both take the list from `getSpaceBoards`, so positions are repaired in the same
 * order that the hook returns.
 */
import { useEffect, useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { type BoardRecord, isBoardRecord } from '../../../model/records/BoardRecord';
import { type GroceryBoardRecord, isGroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { filterActiveBoards, filterActiveGroceryBoards } from '../boards/activeBoards';
import { updateBoard } from '../boards/boardUpdates';
import { updateGroceryBoard } from '../grocery/groceryUpdates';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useStoreWriter } from '../store/useStoreWriter';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { compareSiblings } from '../updates/compareSiblings';
import type { SyncUpdates } from '../updates/SyncUpdates';

export type SpaceBoard = BoardRecord | GroceryBoardRecord;

/**
 * The two kinds are joined before sorting. Sorted separately, all grocery boards would come after
 * the boards, whatever their positions.
 */
function getSpaceBoards({ space, board, groceryBoard }: SyncStoreSnapshot, spaceId: string): SpaceBoard[] {
  return [
    ...filterActiveBoards(space, board).values(),
    ...filterActiveGroceryBoards(space, groceryBoard).values(),
  ]
    .filter((record) => record.spaceId === spaceId)
    .sort(compareSiblings);
}

function healPositions(store: SyncStoreSnapshot, spaceId: string): SyncUpdates | undefined {
  const { updated } = Positioning2.healPositionsArray(getSpaceBoards(store, spaceId), (model, value) => {
    const change = { key: 'position', value, clientSyncCounter: store.clientSyncCounter } as const;
    return isBoardRecord(model)
      ? updateBoard({ model, ...change })
      : updateGroceryBoard({ model, ...change });
  });
  // The service would refuse a viewer's change.
  const board = updated
    .filter(isBoardRecord)
    .filter(({ boardPermissions }) => boardPermissions.includes('edit_board'));
  const groceryBoard = updated.filter(isGroceryBoardRecord);
  // If the only repaired record is a board that the user can't edit, both lists are empty and the
  // result is undefined rather than an empty update.
  return board.length + groceryBoard.length > 0 ? { board, groceryBoard } : undefined;
}

/**
 * Returns the user's boards and grocery boards in a workspace, which share one order. Missing and duplicate
 * positions are repaired on mount, and again when a board without a position arrives: new boards couldn't be placed
 * before it.
 */
export function useSyncSpaceBoards(spaceId: string): readonly SpaceBoard[] {
  const heal = useStoreWriter(healPositions);
  // Renders with the same workspace ID reuse one selector.
  const selector = useMemo(
    () =>
      createDerivedSelector<readonly SpaceBoard[]>(
        ['space', 'board', 'groceryBoard'],
        (store) => getSpaceBoards(store, spaceId),
        areArraysShallowEqual,
      ),
    [spaceId],
  );
  const boards = useSyncStoreSubscription(selector);
  // As a boolean, this reruns the effect only when it flips, not on each change to the boards. It
  // turns true when a board without a position arrives, and false once that is repaired. If the
  // board can't be repaired, it stays true, so the effect doesn't loop.
  const isIncomplete = boards.some(({ position }) => !position);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a missing position is repaired when it arrives
  useEffect(() => heal(spaceId), [heal, spaceId, isIncomplete]);
  return boards;
}
