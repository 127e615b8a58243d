import { BoardStatus } from '../../../model/enums/BoardStatus';
import type { StoreRecords } from '../../../model/store/StoreRecords';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import { type BoardKind, isUserOnBoard } from './activeBoards';

/**
 * Returns the board if the user may open it: it is not archived, and the user is a member of both the board
 * and its workspace.
 */
export function useActiveBoard<K extends BoardKind>(kind: K, id: string | null): StoreRecords[K] | undefined {
  const board = useSyncQueryModelById(kind, id);
  const space = useSyncSpaces().get(board?.spaceId ?? '');
  return board?.status === BoardStatus.ACTIVE && space && isUserOnBoard(space, kind, board.id)
    ? board
    : undefined;
}
