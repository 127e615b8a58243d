import { SERVICE_PATHS } from '../../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../../rest/makeRequest';
import type { CalendarProviderConfig, CalendarProviderRecord } from '../records/CalendarProviderRecord';

export interface CalendarProviderConnection {
  readonly id: string;
  readonly type: 'google' | 'microsoft';
  readonly name: string;
  /** The OAuth authorization code. */
  readonly code: string;
  readonly redirectUri?: string | undefined;
  readonly codeVerifier?: string | undefined;
}

export interface AppleCalendarConnection {
  readonly id: string;
  readonly name: string;
  readonly username: string;
  /** An app-specific password that the user created for this application. */
  readonly password: string;
}

export async function fetchSyncHttpCalendarProviders(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<readonly CalendarProviderRecord[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpCalendarProviders',
    authToken,
    path: SERVICE_PATHS.calendarProviders,
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpCalendarProvidersConnect(
  authToken: AuthToken,
  connection: CalendarProviderConnection,
  signal?: AbortSignal,
): Promise<CalendarProviderRecord> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCalendarProvidersConnect',
    authToken,
    path: SERVICE_PATHS.connectCalendarProvider,
    body: connection,
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpCalendarProvidersConnectApple(
  authToken: AuthToken,
  connection: AppleCalendarConnection,
  signal?: AbortSignal,
): Promise<CalendarProviderRecord> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCalendarProvidersConnectApple',
    authToken,
    path: SERVICE_PATHS.connectAppleCalendarProvider,
    body: connection,
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpCalendarProviderUpdate(
  authToken: AuthToken,
  changes: { readonly id: string; readonly name?: string; readonly config?: CalendarProviderConfig },
  signal?: AbortSignal,
): Promise<CalendarProviderRecord> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCalendarProviderUpdate',
    authToken,
    path: SERVICE_PATHS.updateCalendarProvider,
    body: changes,
    signal,
  });
  return response.json();
}

/** Fetches a fresh access token for calling the provider's API directly. */
export async function fetchSyncHttpCalendarProviderToken(
  authToken: AuthToken,
  id: string,
  provider: CalendarProviderRecord['provider'],
  signal?: AbortSignal,
): Promise<{ readonly accessToken: string }> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCalendarProviderToken',
    authToken,
    path: SERVICE_PATHS.calendarProviderToken,
    body: { id, provider },
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpCalendarProvidersDisconnect(
  authToken: AuthToken,
  { id }: { readonly id: string },
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpCalendarProvidersDisconnect',
    authToken,
    path: SERVICE_PATHS.disconnectCalendarProvider,
    body: { id },
    signal,
  });
}
