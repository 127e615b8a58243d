import { AUTH_HEADER, SETTINGS_APP_PLATFORM } from '../config/service';
import { getAppVersion } from '../getAppVersion';
import { getPlatformForApi } from '../getPlatformForApi';

/** What every request to the service says of this client. */
export function createMetaHeaders(): Record<string, string> {
  return { 'X-Velmo-Version': getAppVersion(), 'X-Velmo-Platform': getPlatformForApi() };
}

/** The headers of session requests; an empty token still sends its header. */
export function createAuthHeaders(token?: string): Record<string, string> {
  return {
    'Content-Type': 'application/json; charset=UTF-8',
    'X-Platform': String(SETTINGS_APP_PLATFORM),
    ...createMetaHeaders(),
    ...(token !== undefined && { [AUTH_HEADER]: token }),
  };
}
