import { fetchUncached } from '../../../kit/utils/fetchUncached';
import { isScopeInsufficient } from '../google/CalendarGoogleRestAdapterError';
import { CalendarGoogleRestAdapterFetcher } from '../google/CalendarGoogleRestAdapterFetcher';
import { createHeaders, GoogleCalendarApiUrls } from '../google/GoogleCalendarApiUrls';
import { getMicrosoftGraphClient } from '../microsoft/getMicrosoftGraphClient';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { CalendarRequestError } from './CalendarRequestError';
import {
  type CalendarProviderConnection,
  fetchSyncHttpCalendarProvidersConnect,
  fetchSyncHttpCalendarProvidersDisconnect,
  fetchSyncHttpCalendarProviderUpdate,
} from './calendarProviderRequests';

async function getGoogleName(accessToken: string): Promise<string> {
  const response = await fetchUncached(GoogleCalendarApiUrls.getUserProfile(), {
    headers: createHeaders(accessToken),
  });
  if (!response.ok) throw new CalendarRequestError('Google refused to name the account', response.status);
  const profile = (await response.json()) as gapi.client.people.Person;
  return profile.emailAddresses?.[0]?.value || 'Google';
}

async function getMicrosoftName(accessToken: string): Promise<string> {
  const user = await getMicrosoftGraphClient(accessToken)
    .api('/me')
    .get<{ mail?: string; displayName?: string; userPrincipalName?: string }>();
  return user.mail || user.displayName || user.userPrincipalName || 'Microsoft';
}

/** The user may have denied the access to the calendars. The account would then show nothing but errors. */
async function checkGoogleAccess(authToken: string | null, id: string, accessToken: string): Promise<void> {
  try {
    await new CalendarGoogleRestAdapterFetcher(accessToken).getCalendarList();
  } catch (error) {
    if (!isScopeInsufficient(error)) return;
    await fetchSyncHttpCalendarProvidersDisconnect(authToken, { id });
    throw error;
  }
}

type Authorization = Pick<CalendarProviderConnection, 'code' | 'codeVerifier' | 'redirectUri'>;

/** Connects the account that the user has authorized, and names it. */
export async function connectAuthorized(
  authToken: string | null,
  type: 'google' | 'microsoft',
  authorization: Authorization,
): Promise<CalendarProviderRecord> {
  const record = await fetchSyncHttpCalendarProvidersConnect(authToken, {
    ...authorization,
    type,
    id: crypto.randomUUID(),
    name: type,
  });
  const accessToken = record.accessToken ?? '';
  if (type === 'google') await checkGoogleAccess(authToken, record.id, accessToken);
  const name = await (type === 'google' ? getGoogleName(accessToken) : getMicrosoftName(accessToken));
  return fetchSyncHttpCalendarProviderUpdate(authToken, { id: record.id, name });
}
