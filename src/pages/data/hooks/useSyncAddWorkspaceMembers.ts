import { useCallback } from 'react';
import { changeMembers } from '../boards/changeMembers';
import { addWorkspaceMembers, type NewWorkspaceMember } from '../rest/workspaceRequests';
import { type ServiceAccess, useServiceOperation } from './useServiceOperation';

/** Gives a function that adds people to the workspace and answers all its members. */
export function useSyncAddWorkspaceMembers(spaceId: string) {
  const add = async (access: ServiceAccess, members: readonly NewWorkspaceMember[]) => {
    if (!access.read().space.has(spaceId)) throw new Error('Invariant');
    return changeMembers(access, 'space', spaceId, () =>
      addWorkspaceMembers(access.authToken, spaceId, members),
    );
  };
  return useServiceOperation(useCallback(add, [spaceId]));
}
