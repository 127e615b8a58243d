/*
 * Asks the service for one item, picked by provider and external ID, and resolves to the JSON of
 * the answer.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { type AuthToken, makeGetRequest } from '../rest/makeRequest';

/** Fetches the current state of an item in an external service. */
export async function fetchSyncHttpExternalProvider(
  authToken: AuthToken,
  provider: string,
  externalId: string,
  signal?: AbortSignal,
): Promise<NonNullable<MyDayEntryRecord['objectInfo']>> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpExternalProvider',
    authToken,
    path: SERVICE_PATHS.externalObject,
    query: { provider, externalId },
    signal,
  });
  // The body is passed on without a runtime check; the declared type binds only the compiler.
  return response.json();
}
