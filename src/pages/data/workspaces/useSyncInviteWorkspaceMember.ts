import { useCallback } from 'react';
import { useServiceRequest } from '../rest/useServiceRequest';
import { inviteWorkspaceMember } from './workspaceRequests';

/**
 * Returns a function that invites an e-mail address to the workspace and, optionally, to one of its boards.
 */
export function useSyncInviteWorkspaceMember(spaceId: string | null) {
  const invite = useServiceRequest(inviteWorkspaceMember);
  return useCallback(
    async (email: string, boardId?: string) => {
      if (spaceId !== null) await invite(spaceId, email, boardId);
    },
    [invite, spaceId],
  );
}
