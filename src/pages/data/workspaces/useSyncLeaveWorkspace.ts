/*
 * Sends the request to leave a workspace through `useOwnExit`, which is given `getId` to take the
 * workspace's ID from the arguments.
 */
import { useCallback } from 'react';
import { useOwnExit } from '../boards/ownExits';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveWorkspace } from './workspaceRequests';

const getId = (spaceId: string) => spaceId;

/** The workspace stays in the store until the next sync. */
export function useSyncLeaveWorkspace(spaceId: string | null) {
  const leave = useOwnExit(useServiceRequest(fetchSyncHttpLeaveWorkspace), getId);
  return useCallback(async () => {
    // With a null ID, the function resolves without a request.
    if (spaceId !== null) await leave(spaceId);
  }, [leave, spaceId]);
}
