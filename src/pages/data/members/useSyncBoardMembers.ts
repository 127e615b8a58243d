import { useAtomValue } from 'jotai';
import { boardMemberSelectors } from './memberSelectors';

/** By public user id. */
export function useSyncBoardMembers(boardId: string | null) {
  return { members: useAtomValue(boardMemberSelectors.asMap(boardId)) };
}
