import { useOwnExit } from '../boards/ownExits';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpDeleteWorkspace } from './workspaceRequests';

const getId = (spaceId: string) => spaceId;

/** The workspace stays in the store until the next sync. */
export function useSyncDeleteWorkspace() {
  return useOwnExit(useServiceRequest(fetchSyncHttpDeleteWorkspace), getId);
}
