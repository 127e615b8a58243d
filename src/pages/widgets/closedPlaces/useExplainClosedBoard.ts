import { useAtomValue } from 'jotai';
import { useEffect, useState } from 'react';
import { BoardStatus } from '../../../model/enums/BoardStatus';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { captureException } from '../../../model/utils/captureException';
import { ownExitsAtom } from '../../data/boards/ownExits';
import { useServiceRequest } from '../../data/rest/useServiceRequest';
import { useSyncContext } from '../../data/store/SyncContext';
import { fetchSyncHttpGetBoardsBySpace } from '../../data/workspaces/workspaceRequests';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { closedPlaceNotification } from './closedPlaceNotification';

interface Opened {
  readonly board: BoardRecord | GroceryBoardRecord;
  readonly spaceName: string;
}

/**
 * Says why the open board or grocery list closes if somebody else has archived it or removed the user. `boardId` is the
 * one in the URL, and `board` is undefined as soon as the user can't open it any more.
 */
export function useExplainClosedBoard(
  boardId: string | null,
  board: BoardRecord | GroceryBoardRecord | undefined,
): void {
  const client = useSyncContext();
  const { read } = client;
  const toasts = useMiniToastNotifications();
  const ownExits = useAtomValue(ownExitsAtom);
  const fetchBoards = useServiceRequest(fetchSyncHttpGetBoardsBySpace);
  const [opened, setOpened] = useState<Opened | null>(null);
  if (board && board !== opened?.board)
    setOpened({ board, spaceName: read().space.get(board.spaceId)?.name ?? '' });

  const explain = useStableCallback(async () => {
    if (!opened) return;
    const { id, spaceId } = opened.board;
    const isOwnExit = [id, spaceId].some((exited) => ownExits.delete(exited));
    const { user, space } = read();
    // The store is also empty after a sign-out.
    if (isOwnExit || user.size === 0) return;
    if (!space.has(spaceId)) {
      toasts.set(closedPlaceNotification('noAccess', { id: spaceId, name: opened.spaceName }, client));
      return;
    }
    // An archived board leaves the store in the same way as one from which the user was removed.
    const options = { includeArchived: true, includeGrocery: true };
    const current = await fetchBoards(spaceId, options)
      .then((boards) => [...boards.board, ...boards.groceryBoard].find((item) => item.id === id))
      .catch(captureException);
    const isArchived = current?.status === BoardStatus.ARCHIVED;
    // The board may have been restored meanwhile, or the user added again.
    if (!isArchived && [...user.keys()].some((userId) => current?.members?.[userId])) return;
    toasts.set(closedPlaceNotification(isArchived ? 'archived' : 'noAccess', opened.board, client));
  });
  const openedId = board?.id;
  const openedSpaceId = board?.spaceId;
  useEffect(() => {
    // The user may have left it before and joined again.
    for (const id of [openedId, openedSpaceId]) if (id) ownExits.delete(id);
  }, [ownExits, openedId, openedSpaceId]);
  // A link may lead from one board to another that the user can't open.
  const isClosed = !board && opened?.board.id === boardId;
  useEffect(() => {
    if (isClosed) void explain();
  }, [isClosed, explain]);
}
