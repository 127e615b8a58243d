/*
 * Bundles the requests for reading, changing and clearing notifications and for answering
 * workspace invites.
 */
import {
  fetchSyncHttpActivityUpdateChangeStatus,
  fetchSyncHttpActivityUpdateClear,
  fetchSyncHttpNotificationCenter,
  fetchSyncHttpWorkspaceInviteAccept,
  fetchSyncHttpWorkspaceInviteDeny,
} from '../rest/notificationRequests';
import { useServiceRequest } from './useServiceRequest';

/** The user's notifications, which only the service keeps. */
export function useSyncNotificationCenter() {
  // The object is new on every call, so it is no stable hook dependency. The hooks inside must run
  // unconditionally and in the same order.
  return {
    fetch: useServiceRequest(fetchSyncHttpNotificationCenter),
    changeStatus: useServiceRequest(fetchSyncHttpActivityUpdateChangeStatus),
    clear: useServiceRequest(fetchSyncHttpActivityUpdateClear),
    acceptWorkspaceInvite: useServiceRequest(fetchSyncHttpWorkspaceInviteAccept),
    denyWorkspaceInvite: useServiceRequest(fetchSyncHttpWorkspaceInviteDeny),
  };
}
