/*
 * Removes a member from a workspace by handing the request to `changeMembers` as a function.
 */
import { useCallback } from 'react';
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { removeWorkspaceMember } from './workspaceRequests';

export function useSyncRemoveWorkspaceMember(spaceId: string) {
  const remove = async (access: ServiceAccess, publicUserId: string) => {
    // If the workspace has left the store, the call resolves without a request, whereas adding
    // members throws in that case.
    if (!access.read().space.has(spaceId)) return;
    await changeMembers(access, 'space', spaceId, () =>
      removeWorkspaceMember(access.authToken, spaceId, publicUserId),
    );
  };
  return useServiceOperation(useCallback(remove, [spaceId]));
}
