import { SpaceRecord } from '../../../model/records/SpaceRecord';
import { updateUser } from '../account/userUpdates';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpCreateWorkspace, type NewWorkspace } from './workspaceRequests';

async function create({ authToken, read, update }: ServiceAccess, values: NewWorkspace) {
  const answer = await fetchSyncHttpCreateWorkspace({ ...values, authToken });
  const { space, user, clientSyncCounter } = read();
  const [model] = user.values();
  // A synchronisation may have been quicker than the answer.
  if (model && !space.has(answer.id)) {
    const value = [...new Set([...model.currentUserSpaces, answer.id])];
    update({
      space: [SpaceRecord.create({ ...answer, metadataSyncCounter: clientSyncCounter, dirty: 1 })],
      user: [updateUser({ model, key: 'currentUserSpaces', value, clientSyncCounter })],
    });
  }
  return answer;
}

/** Gives a function that makes a workspace behind the user's others. */
export function useSyncCreateWorkspace() {
  return useServiceOperation(create);
}
