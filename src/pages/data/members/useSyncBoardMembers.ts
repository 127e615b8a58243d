import { useAtomValue } from 'jotai';
import { boardMemberSelectors } from './memberSelectors';

/** Returns the members keyed by public user ID. */
export function useSyncBoardMembers(boardId: string | null) {
  return { members: useAtomValue(boardMemberSelectors.asMap(boardId)) };
}
