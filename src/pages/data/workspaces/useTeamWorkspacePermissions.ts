import { useMemo } from 'react';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';

export interface WorkspacePermissions {
  readonly canUserCreateBoard: boolean;
  /** Also allows changing where the workspace's cards show a check box. */
  readonly canInviteMember: boolean;
  /** Whether the user may ask an admin to invite someone. */
  readonly canCreateInvitationRequest: boolean;
  readonly canToggleAiFeatures: boolean;
}

/** Returns what the signed-in user may do in the workspace. Without a workspace, nothing is allowed. */
export function useTeamWorkspacePermissions(space: SpaceRecord | null | undefined): WorkspacePermissions {
  const names = space?.spacePermissions;
  return useMemo(() => {
    const granted = new Set(names);
    return {
      canUserCreateBoard: granted.has('create_board'),
      canInviteMember: granted.has('invite_member'),
      canCreateInvitationRequest: granted.has('create_invitation_request'),
      canToggleAiFeatures: granted.has('toggle_ai_features'),
    };
  }, [names]);
}
