/*
 * Binds each notification request to `useServiceRequest` and returns the results under short
 * names. Callers leave out the auth token, as in `fetch({ locale })`.
 */
import { useServiceRequest } from '../rest/useServiceRequest';
import {
  fetchSyncHttpActivityUpdateChangeStatus,
  fetchSyncHttpActivityUpdateClear,
  fetchSyncHttpNotificationCenter,
  fetchSyncHttpWorkspaceInviteAccept,
  fetchSyncHttpWorkspaceInviteDeny,
} from './notificationRequests';

/** Returns the requests for the user's notifications. Notifications are not kept in the store. */
export function useSyncNotificationCenter() {
  // This object is new on each render, so effects and callbacks should depend on its members and
  // not on the object.
  return {
    fetch: useServiceRequest(fetchSyncHttpNotificationCenter),
    changeStatus: useServiceRequest(fetchSyncHttpActivityUpdateChangeStatus),
    clear: useServiceRequest(fetchSyncHttpActivityUpdateClear),
    acceptWorkspaceInvite: useServiceRequest(fetchSyncHttpWorkspaceInviteAccept),
    denyWorkspaceInvite: useServiceRequest(fetchSyncHttpWorkspaceInviteDeny),
  };
}
