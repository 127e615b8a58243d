import { useCallback } from 'react';
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { addWorkspaceMembers, type NewWorkspaceMember } from './workspaceRequests';

/** Returns a function that adds members to the workspace and resolves to all of its members. */
export function useSyncAddWorkspaceMembers(spaceId: string) {
  const add = async (access: ServiceAccess, members: readonly NewWorkspaceMember[]) => {
    if (!access.read().space.has(spaceId)) throw new Error('Invariant');
    return changeMembers(access, 'space', spaceId, () =>
      addWorkspaceMembers(access.authToken, spaceId, members),
    );
  };
  return useServiceOperation(useCallback(add, [spaceId]));
}
