import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { BackgroundJob } from '../rest/RecordData';

/** Keyed by provider. Providers that are not connected are omitted. */
export type SuggestionProviders = Readonly<Record<string, { readonly isSuggestionEnabled: boolean }>>;

export interface MeetingProvider {
  readonly id: string;
  readonly provider: string;
  readonly name: string;
}

export interface ZoomMeeting {
  readonly id: string | number;
  readonly join_url: string;
  readonly password?: string;
}

export async function fetchSyncHttpSuggestionProviders(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<SuggestionProviders> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpSuggestionProviders',
    authToken,
    path: SERVICE_PATHS.suggestionProviders,
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpToggleProvider(
  authToken: AuthToken,
  provider: string,
  enabled: boolean,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpToggleProvider',
    authToken,
    path: SERVICE_PATHS.toggleSuggestionProvider,
    body: { provider, enabled },
    signal,
  });
}

/** Starts signing in to an external service. Poll `fetchSyncHttpBackgroundTaskResult` for the result. */
export async function fetchSyncHttpIntegrationAuthInit(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<{ readonly task_id: string }> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpIntegrationAuthInit',
    authToken,
    path: SERVICE_PATHS.initIntegrationAuth,
    body: {},
    signal,
  });
  return response.json();
}

/** Starts importing the boards of a connected provider into a workspace. They arrive by sync. */
export async function fetchSyncHttpStartExternalImport(
  authToken: AuthToken,
  { provider, spaceId }: { readonly provider: ExternalProvider; readonly spaceId: string },
  signal?: AbortSignal,
): Promise<BackgroundJob> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpStartExternalImport',
    authToken,
    path: SERVICE_PATHS.externalImport,
    body: { provider, spaceId },
    signal,
  });
  return response.json();
}

/** Returns the user's import that has not ended yet, or an empty object. */
export async function fetchSyncHttpRunningExternalImport(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<{ readonly task_id?: string; readonly provider?: ExternalProvider }> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpRunningExternalImport',
    authToken,
    path: SERVICE_PATHS.externalImport,
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpGetMeetingProviders(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<readonly MeetingProvider[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpGetMeetingProviders',
    authToken,
    path: SERVICE_PATHS.meetingProviders,
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpMeetingZoomConnect(
  authToken: AuthToken,
  { code, redirectUri }: { readonly code: string; readonly redirectUri: string },
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpMeetingZoomConnect',
    authToken,
    path: SERVICE_PATHS.connectZoom,
    body: { code, redirectUri },
    signal,
  });
}

export async function fetchSyncHttpMeetingZoomDisconnect({
  authToken,
  signal,
}: {
  authToken: AuthToken;
  signal?: AbortSignal | undefined;
}): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpMeetingZoomDisconnect',
    authToken,
    path: SERVICE_PATHS.disconnectZoom,
    signal,
  });
}

export async function fetchSyncHttpCreateZoomMeeting(
  authToken: AuthToken,
  { topic }: { readonly topic: string },
  signal?: AbortSignal,
): Promise<ZoomMeeting> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateZoomMeeting',
    authToken,
    path: SERVICE_PATHS.createZoomMeeting,
    body: { topic },
    signal,
  });
  return response.json();
}

/** Exchanges an OAuth authorization code for an access token. */
export async function fetchSyncHttpExchangeBoxCode(
  authToken: AuthToken,
  code: string,
  signal?: AbortSignal,
): Promise<{ readonly access_token: string }> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpExchangeBoxCode',
    authToken,
    path: SERVICE_PATHS.exchangeBoxCode,
    body: { code },
    signal,
  });
  return response.json();
}
