import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpWorkspaceInviteUrl } from './workspaceRequests';

async function request(authToken: AuthToken, spaceId: string, signal?: AbortSignal) {
  return (await fetchSyncHttpWorkspaceInviteUrl(authToken, spaceId, signal)).url;
}

/** Gives a function that asks for the link by which people join a workspace. */
export function useSyncWorkspaceInviteUrl() {
  return useServiceRequest(request);
}
