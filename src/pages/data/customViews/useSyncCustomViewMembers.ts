/*
 * Collects the people on a view's active boards into one map, so that someone who belongs to
 * several boards appears once.
 */
import { useMemo } from 'react';
import { filterActiveBoards } from '../boards/activeBoards';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncQueryModelById } from '../store/useSyncQueryModelById';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import { getCustomViewBoardIds } from './customViews';

/** Returns the members of all the view's boards, by public user ID. */
export function useSyncCustomViewMembers(viewId: string | null) {
  const view = useSyncQueryModelById('userCustomView', viewId);
  const spaces = useSyncSpaces();
  const allBoards = useSyncQueryAll('board');
  return useMemo(() => {
    const boards = filterActiveBoards(spaces, allBoards);
    // An ID that isn't among the active boards contributes nobody.
    const members = getCustomViewBoardIds(view).flatMap((id) => Object.values(boards.get(id)?.members ?? {}));
    // For a person on boards A and B, the entry keeps its place from A but holds the member data
    // of B, because a later pair replaces the value.
    return new Map(members.map((member) => [member.publicUserId, member]));
  }, [allBoards, spaces, view]);
}
