import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { type AuthToken, createRequestHeaders, makeGetRequest } from '../rest/makeRequest';

interface EmailChange {
  readonly email: string;
  readonly new_email: string;
  readonly password: string;
}

/** Returns the response even for an error status, so that the caller can choose a message by status. */
export async function fetchSyncHttpUpdateUserEmail(
  authToken: AuthToken,
  body: EmailChange,
  signal?: AbortSignal,
): Promise<Response> {
  if (authToken == null) throw new Error('fetchSyncHttpUpdateUserEmail(): missing auth token');
  return fetchUncached(serviceUrls.SETTINGS_AUTH_CHANGE_EMAIL_URL, {
    method: 'POST',
    headers: createRequestHeaders(authToken),
    body: JSON.stringify(body),
    signal: signal ?? null,
  });
}

/** Fetches the token that proves the user's identity to the support chat. */
export async function fetchSyncHttpIntercomUserVerification(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<{ readonly token: string }> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpIntercomUserVerification',
    authToken,
    path: SERVICE_PATHS.supportChatIdentity,
    signal,
  });
  return response.json();
}
