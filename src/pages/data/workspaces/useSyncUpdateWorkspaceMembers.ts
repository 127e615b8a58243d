/*
 * Lets a component change permission levels in one workspace, by handing the request to
 * `changeMembers` as a callback together with the store access.
 */
import { useCallback } from 'react';
import type { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpUpdateWorkspaceMembers } from './workspaceRequests';

/** Returns a function that changes members' permission levels, which are keyed by public user ID. */
export function useSyncUpdateWorkspaceMembers(spaceId: string) {
  const change = async (
    access: ServiceAccess,
    levels: Readonly<Record<string, WorkspacePermissionLevel>>,
  ) => {
    // For a workspace that the store doesn't hold, the call ends quietly and no request is sent.
    if (!access.read().space.has(spaceId)) return;
    await changeMembers(access, 'space', spaceId, () =>
      fetchSyncHttpUpdateWorkspaceMembers(access.authToken, spaceId, levels),
    );
  };
  // Keeps the same `change` between renders until `spaceId` differs.
  return useServiceOperation(useCallback(change, [spaceId]));
}
