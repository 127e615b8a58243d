/*
 * Narrows the synced workspaces to those whose `members` entry for the signed-in user has the
 * admin level.
 */
import { useMemo } from 'react';
import { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { useSyncSpaces } from './useSyncSpaces';

/**
 * Defined outside the hook so that each render passes the same array.
 */
const NAMES = ['id'] as const;

/** Returns the workspaces that the signed-in user administers, by ID and in the user's order. */
export function useSpacesWithAdminPermission(): ReadonlyMap<string, SpaceRecord> {
  const spaces = useSyncSpaces();
  const userId = useAuthUserDetailsSelector(NAMES)?.id ?? '';
  // The result stays the same map until the workspaces or the user ID change.
  return useMemo(
    () =>
      new Map(
        [...spaces].filter(
          ([, { members }]) => members[userId]?.permissionLevel === WorkspacePermissionLevel.ADMIN,
        ),
      ),
    [spaces, userId],
  );
}
