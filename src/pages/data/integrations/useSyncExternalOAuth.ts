import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';
import { getExternalProviderOAuthUrl } from '../../../model/utils/getExternalProviderOAuthUrl';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpIntegrationAuthInit } from './integrationRequests';

/** How often to poll for the sign-in result, in milliseconds. */
export const POLLING_INTERVAL = 2000;
/** How long to poll before giving up, in milliseconds. */
export const TIMEOUT = 180_000;

async function open(
  authToken: AuthToken,
  provider: ExternalProvider,
  onClose?: () => void,
  signal?: AbortSignal,
) {
  const { task_id: taskId } = await fetchSyncHttpIntegrationAuthInit(authToken, signal);
  signal?.throwIfAborted();
  const [windowRef, isPopupBlocked] = openNewWindowUrl(
    getExternalProviderOAuthUrl(provider, taskId),
    onClose,
  );
  return { taskId, windowRef, isPopupBlocked };
}

/** Opens the sign-in page of an external task service. The caller polls for the result with `taskId`. */
export function useSyncExternalOAuth() {
  return { openOAuthUrl: useServiceRequest(open) };
}
