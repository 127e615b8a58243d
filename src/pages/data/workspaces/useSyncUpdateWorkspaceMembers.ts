import { useCallback } from 'react';
import type { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpUpdateWorkspaceMembers } from './workspaceRequests';

/** Gives a function that takes new levels of the workspace's members, by public user id. */
export function useSyncUpdateWorkspaceMembers(spaceId: string) {
  const change = async (
    access: ServiceAccess,
    levels: Readonly<Record<string, WorkspacePermissionLevel>>,
  ) => {
    if (!access.read().space.has(spaceId)) return;
    await changeMembers(access, 'space', spaceId, () =>
      fetchSyncHttpUpdateWorkspaceMembers(access.authToken, spaceId, levels),
    );
  };
  return useServiceOperation(useCallback(change, [spaceId]));
}
