/*
 * Sends custom field changes to the service as POST requests, with the caller's token and an
 * optional abort signal. Neither function touches the store, so the caller has to apply the result
 * there.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makePostRequest } from '../rest/makeRequest';
import type { RecordData } from '../rest/RecordData';

/** Creates the field, or updates the existing one with the same ID. */
export async function fetchSyncHttpCreateCustomField(
  authToken: AuthToken,
  field: RecordData<'customField'>,
  signal?: AbortSignal,
): Promise<RecordData<'customField'>> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateCustomField',
    authToken,
    path: SERVICE_PATHS.saveCustomField,
    body: field,
    signal,
  });
  return response.json();
}

/**
 * The response body isn't read: the caller learns of success only by the promise resolving.
 */
export async function fetchSyncHttpDeleteCustomField(
  authToken: AuthToken,
  id: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteCustomField',
    authToken,
    path: SERVICE_PATHS.deleteCustomField,
    body: { id },
    signal,
  });
}
