import { BoardViewType } from '../../../model/enums/BoardViewType';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncUpdateBoards } from './useSyncUpdateBoards';

/** Returns the view that is stored in the board for all its members, and a function that changes it. */
export function useBoardPreferredView(
  boardId: string | null,
): [view: BoardViewType, setView: (view: BoardViewType) => void] {
  const updateBoards = useSyncUpdateBoards();
  return [
    useSyncQueryModelById('board', boardId)?.webPreferredView ?? BoardViewType.Kanban,
    (value) => {
      if (boardId !== null) updateBoards([{ id: boardId, key: 'webPreferredView', value }]);
    },
  ];
}
