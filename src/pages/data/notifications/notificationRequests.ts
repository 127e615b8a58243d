/*
 * Wraps the service's notification endpoints as functions, one for each request. They take the
 * auth token first and an optional abort signal last, with any arguments of the request in
 * between, and `useSyncNotificationCenter` passes them to `useServiceRequest` in that form.
 * Replies with content are returned as parsed JSON under the declared type, without a check at run
 * time.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';
import type { ActivityUpdate } from '../activity/ActivityUpdate';
import { createRangeQuery, type FeedRange } from '../activity/activityRequests';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { Page } from '../rest/RecordData';

export interface NotificationRange extends FeedRange {
  /**
   * If this is left out or undefined, the query carries false.
   */
  readonly importantOnly?: boolean | undefined;
}

export interface UpdatesStatusChange {
  /**
   * The one `status` applies to all of these in a single request, so notifications that need
   * different statuses need separate calls.
   */
  readonly userUpdateIds: readonly string[];
  readonly status: ActivityUpdateStatus;
}

/**
 * The fields that are not named here go to `createRangeQuery`, whose result is spread last and
 * would win over an equal key. The default of 20 applies only if `limit` is undefined.
 */
export async function fetchSyncHttpNotificationCenter(
  authToken: AuthToken,
  { locale, limit = 20, importantOnly = false, ...range }: NotificationRange,
  signal?: AbortSignal,
): Promise<Page<ActivityUpdate>> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpNotificationCenter',
    authToken,
    path: SERVICE_PATHS.userUpdates,
    query: { language: locale, pageSize: limit, importantOnly, ...createRangeQuery(range) },
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpActivityUpdateChangeStatus(
  authToken: AuthToken,
  { userUpdateIds, status }: UpdatesStatusChange,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpActivityUpdateChangeStatus',
    authToken,
    path: SERVICE_PATHS.changeUpdatesStatus,
    body: { userUpdateIds, status },
    signal,
  });
}

/** Clears the notifications, except for invite requests that are still pending. */
export async function fetchSyncHttpActivityUpdateClear(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<void> {
  // No body is sent, so the caller can't choose which notifications are cleared.
  await makePostRequest({
    requestName: 'fetchSyncHttpActivityUpdateClear',
    authToken,
    path: SERVICE_PATHS.clearUpdates,
    signal,
  });
}

/** `id` is the notification's ID. Returns the updated notification. */
export async function fetchSyncHttpWorkspaceInviteAccept(
  authToken: AuthToken,
  id: string,
  signal?: AbortSignal,
): Promise<ActivityUpdate> {
  // The returned notification can be passed to `replace` of `useNotificationList`, which finds the
  // old one by its ID.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpWorkspaceInviteAccept',
    authToken,
    path: SERVICE_PATHS.acceptInvite,
    body: { id },
    signal,
  });
  return response.json();
}

/** `id` is the notification's ID. Returns the updated notification. */
export async function fetchSyncHttpWorkspaceInviteDeny(
  authToken: AuthToken,
  id: string,
  signal?: AbortSignal,
): Promise<ActivityUpdate> {
  // As with accepting, the reply is the whole notification and not just a status, so it can take
  // the old one's place in a loaded list.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpWorkspaceInviteDeny',
    authToken,
    path: SERVICE_PATHS.denyInvite,
    body: { id },
    signal,
  });
  return response.json();
}
