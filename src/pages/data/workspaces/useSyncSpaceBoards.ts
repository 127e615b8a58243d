import { useEffect, useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { BoardRecord } from '../../../model/records/BoardRecord';
import { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { filterActiveBoards, filterActiveGroceryBoards } from '../boards/activeBoards';
import { updateBoard } from '../boards/boardUpdates';
import { updateGroceryBoard } from '../grocery/groceryUpdates';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useStoreWriter } from '../store/useStoreWriter';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import type { SyncUpdates } from '../updates/SyncUpdates';

export type SpaceBoard = BoardRecord | GroceryBoardRecord;

export function isBoard(board: SpaceBoard): board is BoardRecord {
  return board instanceof BoardRecord;
}

function getSpaceBoards({ space, board, groceryBoard }: SyncStoreSnapshot, spaceId: string): SpaceBoard[] {
  return [
    ...filterActiveBoards(space, board).values(),
    ...filterActiveGroceryBoards(space, groceryBoard).values(),
  ]
    .filter((record) => record.spaceId === spaceId)
    .sort(Positioning2.comparePositionProperty);
}

function healPositions(store: SyncStoreSnapshot, spaceId: string): SyncUpdates | undefined {
  const { updated } = Positioning2.healPositionsArray(getSpaceBoards(store, spaceId), (model, value) => {
    const change = { key: 'position', value, clientSyncCounter: store.clientSyncCounter } as const;
    return isBoard(model) ? updateBoard({ model, ...change }) : updateGroceryBoard({ model, ...change });
  });
  if (updated.length === 0) return undefined;
  return {
    board: updated.filter(isBoard),
    groceryBoard: updated.filter((record) => record instanceof GroceryBoardRecord),
  };
}

/**
 * Returns the user's boards and grocery boards in a workspace, which share one order. Missing and duplicate
 * positions are repaired once, on mount.
 */
export function useSyncSpaceBoards(spaceId: string): readonly SpaceBoard[] {
  const heal = useStoreWriter(healPositions);
  useEffect(() => heal(spaceId), [heal, spaceId]);
  const selector = useMemo(
    () =>
      createDerivedSelector<readonly SpaceBoard[]>(
        ['space', 'board', 'groceryBoard'],
        (store) => getSpaceBoards(store, spaceId),
        areArraysShallowEqual,
      ),
    [spaceId],
  );
  return useSyncStoreSubscription(selector);
}
