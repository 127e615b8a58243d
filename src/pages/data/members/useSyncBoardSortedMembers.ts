import { useAtomValue } from 'jotai';
import { boardMemberSelectors } from './memberSelectors';

/** The signed-in user first, then by name. */
export function useSyncBoardSortedMembers(boardId: string | null) {
  return useAtomValue(boardMemberSelectors.sorted(boardId));
}
