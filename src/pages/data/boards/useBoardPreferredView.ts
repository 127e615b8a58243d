import { atom, useAtomValue, useSetAtom } from 'jotai';
import { useEffect, useState } from 'react';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncUpdateBoards } from './useSyncUpdateBoards';
import { useTeamBoardPermissions } from './useTeamBoardPermissions';

/** What the user has chosen since the board was opened. */
const chosenViewAtom = atom<{ readonly boardId: string; readonly view: BoardViewType } | null>(null);

/** Returns a function that shows an open board in another view. It doesn't store the view in the board. */
export const useShowBoardView = () => useSetAtom(chosenViewAtom);

/**
 * Returns the view of an open board, and a function that changes it. A board opens in the view that any member has
 * chosen last, and then keeps it until this user chooses another, who may be typing in it. The choice of somebody who
 * may not edit the board holds only while it is open.
 */
export function useBoardPreferredView(
  boardId: string | null,
): [view: BoardViewType, setView: (view: BoardViewType) => void] {
  const board = useSyncQueryModelById('board', boardId);
  const { canUserEditBoard } = useTeamBoardPermissions(board);
  const preferredView = board?.webPreferredView ?? BoardViewType.Kanban;
  const [firstView] = useState(preferredView);
  const chosen = useAtomValue(chosenViewAtom);
  const showView = useShowBoardView();
  const updateBoards = useSyncUpdateBoards();
  useEffect(() => () => showView(null), [showView]);
  return [
    chosen?.boardId === boardId ? chosen.view : firstView,
    (view) => {
      if (boardId === null) return;
      showView({ boardId, view });
      if (canUserEditBoard) updateBoards([{ id: boardId, key: 'webPreferredView', value: view }]);
    },
  ];
}
