import { AUTH_HEADER, SETTINGS_APP_PLATFORM } from '../config/service';
import { getAppVersion } from '../getAppVersion';
import { getPlatformForApi } from '../getPlatformForApi';

/** Returns the headers that identify this client in every request to the service. */
export function createMetaHeaders(): Record<string, string> {
  return { 'X-Velmo-Version': getAppVersion(), 'X-Velmo-Platform': getPlatformForApi() };
}

/**
 * Returns the headers for auth requests. The token header is included even if the token is an empty string.
 */
export function createAuthHeaders(token?: string): Record<string, string> {
  return {
    'Content-Type': 'application/json; charset=UTF-8',
    'X-Platform': String(SETTINGS_APP_PLATFORM),
    ...createMetaHeaders(),
    ...(token !== undefined && { [AUTH_HEADER]: token }),
  };
}
