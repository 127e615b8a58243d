import { SpaceRecord } from '../../../model/records/SpaceRecord';
import { updateUser } from '../account/userUpdates';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpCreateWorkspace, type NewWorkspace } from './workspaceRequests';

async function create({ authToken, read, update }: ServiceAccess, values: NewWorkspace) {
  const response = await fetchSyncHttpCreateWorkspace({ ...values, authToken });
  const { space, user, clientSyncCounter } = read();
  const [model] = user.values();
  // A sync may have delivered the workspace before this response arrived.
  if (model && !space.has(response.id)) {
    const value = [...new Set([...model.currentUserSpaces, response.id])];
    update({
      space: [SpaceRecord.create({ ...response, metadataSyncCounter: clientSyncCounter, dirty: 1 })],
      user: [updateUser({ model, key: 'currentUserSpaces', value, clientSyncCounter })],
    });
  }
  return response;
}

/** The new workspace is placed after the user's other workspaces. */
export function useSyncCreateWorkspace() {
  return useServiceOperation(create);
}
