import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';
import { getExternalProviderOAuthUrl } from '../../../model/utils/getExternalProviderOAuthUrl';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpIntegrationAuthInit } from './integrationRequests';

/** How often the result of the sign-in is asked for, and how long, in milliseconds. */
export const POLLING_INTERVAL = 2000;
export const TIMEOUT = 180_000;

async function open(authToken: AuthToken, provider: ExternalProvider, onClose?: () => void) {
  const { task_id: taskId } = await fetchSyncHttpIntegrationAuthInit(authToken);
  const [windowRef, isPopupBlocked] = openNewWindowUrl(
    getExternalProviderOAuthUrl(provider, taskId),
    onClose,
  );
  return { taskId, windowRef, isPopupBlocked };
}

/** Opens the sign-in of an outside task service. The caller asks for the result under `taskId`. */
export function useSyncExternalOAuth() {
  return { openOAuthUrl: useServiceRequest(open) };
}
