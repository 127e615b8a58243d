import { useAtomValue } from 'jotai';
import { boardMemberSelectors } from './memberSelectors';

/** Sorts the signed-in user first, then the other members by name. */
export function useSyncBoardSortedMembers(boardId: string | null) {
  return useAtomValue(boardMemberSelectors.sorted(boardId));
}
