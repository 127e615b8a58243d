import { atom, useAtomValue, useSetAtom } from 'jotai';
import { useEffect, useState } from 'react';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncUpdateBoards } from './useSyncUpdateBoards';

/** What the user has chosen since the board was opened. */
const chosenViewAtom = atom<{ readonly boardId: string; readonly view: BoardViewType } | null>(null);

/** Returns a function that shows an open board in another view. It doesn't store the view in the board. */
export const useShowBoardView = () => useSetAtom(chosenViewAtom);

/**
 * Returns the view of an open board, and a function that changes it. A board opens in the view that any member has
 * chosen last, and then keeps it until this user chooses another, who may be typing in it.
 */
export function useBoardPreferredView(
  boardId: string | null,
): [view: BoardViewType, setView: (view: BoardViewType) => void] {
  const preferredView = useSyncQueryModelById('board', boardId)?.webPreferredView ?? BoardViewType.Kanban;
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
      updateBoards([{ id: boardId, key: 'webPreferredView', value: view }]);
    },
  ];
}
