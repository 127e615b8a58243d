import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpWorkspaceInviteUrl } from './workspaceRequests';

async function request(authToken: AuthToken, spaceId: string, signal?: AbortSignal) {
  return (await fetchSyncHttpWorkspaceInviteUrl(authToken, spaceId, signal)).url;
}

/** Returns a function that fetches the link for joining a workspace. */
export function useSyncWorkspaceInviteUrl() {
  return useServiceRequest(request);
}
