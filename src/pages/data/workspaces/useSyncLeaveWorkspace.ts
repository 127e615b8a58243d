import { useCallback } from 'react';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveWorkspace } from './workspaceRequests';

/** Gives a function that takes the user out of the workspace. It leaves with the next synchronisation. */
export function useSyncLeaveWorkspace(spaceId: string | null) {
  const leave = useServiceRequest(fetchSyncHttpLeaveWorkspace);
  return useCallback(async () => {
    if (spaceId !== null) await leave(spaceId);
  }, [leave, spaceId]);
}
