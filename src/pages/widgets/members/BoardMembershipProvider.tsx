/*
 * Connects the add and invite operations of one stored board to an `AddBoardMemberProvider` around
 * the children. The board comes from the store by its ID, and its permissions and `spaceId` derive
 * from it. While no board is found, the children are rendered without that provider.
 */
import type { ReactNode } from 'react';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { useSyncAddBoardMembers } from '../../data/members/boardMemberChanges';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncInviteWorkspaceMember } from '../../data/workspaces/useSyncInviteWorkspaceMember';
import { AddBoardMemberProvider } from './AddBoardMemberProvider';

/** Lets the member pickers below it add and invite people to a stored board. */
export function BoardMembershipProvider({
  boardId,
  children,
}: {
  boardId: string | null;
  children: ReactNode;
}) {
  const board = useSyncQueryModelById('board', boardId);
  const boardPermissions = useTeamBoardPermissions(board);
  const addMembers = useSyncAddBoardMembers();
  // Runs before the check for a missing board, since hooks must be called in the same order on
  // each render. Hence the `null` for an absent board.
  const invite = useSyncInviteWorkspaceMember(board?.spaceId ?? null);
  const analytics = useAnalytics();
  if (!board) return children;
  return (
    <AddBoardMemberProvider
      spaceId={board.spaceId}
      boardPermissions={boardPermissions}
      onAddBoardMember={async (member) => {
        // The entry is keyed by the public user ID. If this rejects, nothing is tracked and the
        // caller receives the error.
        await addMembers(board, { [member.publicUserId]: [member, BoardPermissionLevel.MEMBER] });
        analytics?.track('board_member_added', {
          extra_str1: board.id,
          extra_str2: 'existing_board',
          extra_double1: 1,
        });
      }}
      onInviteWorkspaceMember={(email) => invite(email, board.id)}
    >
      {children}
    </AddBoardMemberProvider>
  );
}
