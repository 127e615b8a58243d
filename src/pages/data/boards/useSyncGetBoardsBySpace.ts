import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpGetBoardsBySpace, type SpaceBoardsOptions } from '../workspaces/workspaceRequests';

async function request(authToken: AuthToken, spaceId: string, options?: SpaceBoardsOptions) {
  if (!authToken) throw new Error('not authorized');
  return fetchSyncHttpGetBoardsBySpace(authToken, spaceId, options);
}

/** Fetches the boards of a workspace, including those that the user is not a member of. */
export function useSyncGetBoardsBySpace() {
  return { fetch: useServiceRequest(request) };
}
