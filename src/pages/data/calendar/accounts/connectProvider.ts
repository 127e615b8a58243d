import type { VelmoDesktopBridge as Bridge } from '../../../../bridge/createVelmoDesktopBridge';
import {
  AUTH_GOOGLE_OAUTH_QUERY_PARAM,
  MICROSOFT_OAUTH_SETTINGS,
  SETTINGS_GOOGLE_LOOPBACK_PORT,
} from '../../../../model/config/thirdPartyServices';
import { isScopeInsufficient } from '../google/CalendarGoogleRestAdapterError';
import { CalendarGoogleRestAdapterFetcher } from '../google/CalendarGoogleRestAdapterFetcher';
import { createHeaders, GoogleCalendarApiUrls } from '../google/GoogleCalendarApiUrls';
import { getMicrosoftGraphClient } from '../microsoft/getMicrosoftGraphClient';
import type { CalendarProvider, CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { CalendarRequestError } from './CalendarRequestError';
import {
  type CalendarProviderConnection,
  fetchSyncHttpCalendarProvidersConnect,
  fetchSyncHttpCalendarProvidersDisconnect,
  fetchSyncHttpCalendarProviderUpdate,
} from './calendarProviderRequests';

declare const VelmoDesktopBridge: Bridge;

/** The address to which Google redirected the browser. The service needs it to exchange the code. */
const GOOGLE_REDIRECT_URI = `http://127.0.0.1:${SETTINGS_GOOGLE_LOOPBACK_PORT}/?${AUTH_GOOGLE_OAUTH_QUERY_PARAM}=1`;

async function getGoogleName(accessToken: string): Promise<string> {
  const response = await fetch(GoogleCalendarApiUrls.getUserProfile(), {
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

async function connect(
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

/** Asks the user for access in the browser and connects the account. iCloud accounts need a password. */
export async function addProvider(
  authToken: string | null,
  provider: CalendarProvider,
): Promise<CalendarProviderRecord> {
  const { thirdPartyAuth } = VelmoDesktopBridge;
  switch (provider) {
    case 'google': {
      const code = await thirdPartyAuth.getGoogleCalendarAuthCode();
      return connect(authToken, provider, { code, redirectUri: GOOGLE_REDIRECT_URI });
    }
    case 'microsoft': {
      const { code, codeVerifier } = await thirdPartyAuth.getMicrosoftCalendarAuthCode();
      const redirectUri = MICROSOFT_OAUTH_SETTINGS.desktopRedirectUri;
      return connect(authToken, provider, { code, codeVerifier, redirectUri });
    }
    default:
      throw new Error(`addProvider(): ${provider} accounts are connected with a password`);
  }
}
