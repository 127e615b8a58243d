import { useServiceRequest } from '../rest/useServiceRequest';
import {
  fetchSyncHttpActivityUpdateChangeStatus,
  fetchSyncHttpActivityUpdateClear,
  fetchSyncHttpNotificationCenter,
  fetchSyncHttpWorkspaceInviteAccept,
  fetchSyncHttpWorkspaceInviteDeny,
} from './notificationRequests';

/** The user's notifications, which only the service keeps. */
export function useSyncNotificationCenter() {
  return {
    fetch: useServiceRequest(fetchSyncHttpNotificationCenter),
    changeStatus: useServiceRequest(fetchSyncHttpActivityUpdateChangeStatus),
    clear: useServiceRequest(fetchSyncHttpActivityUpdateClear),
    acceptWorkspaceInvite: useServiceRequest(fetchSyncHttpWorkspaceInviteAccept),
    denyWorkspaceInvite: useServiceRequest(fetchSyncHttpWorkspaceInviteDeny),
  };
}
