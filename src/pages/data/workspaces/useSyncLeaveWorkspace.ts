import { useCallback } from 'react';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveWorkspace } from './workspaceRequests';

/** The workspace stays in the store until the next sync. */
export function useSyncLeaveWorkspace(spaceId: string | null) {
  const leave = useServiceRequest(fetchSyncHttpLeaveWorkspace);
  return useCallback(async () => {
    if (spaceId !== null) await leave(spaceId);
  }, [leave, spaceId]);
}
