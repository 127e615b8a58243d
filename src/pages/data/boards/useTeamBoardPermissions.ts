import { useMemo } from 'react';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { type BoardPermissions, type BoardWithPermissions, getBoardPermissions } from './boardPermissions';

/** Every flag is false without a board. The result keeps its identity when other fields of the board change. */
export function useTeamBoardPermissions(board: BoardWithPermissions | null | undefined): BoardPermissions {
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const { boardPermissions, members, customPermissions = null } = board ?? {};
  return useMemo(
    () =>
      getBoardPermissions(
        userId,
        boardPermissions && members && { boardPermissions, members, customPermissions },
      ),
    [userId, boardPermissions, members, customPermissions],
  );
}
