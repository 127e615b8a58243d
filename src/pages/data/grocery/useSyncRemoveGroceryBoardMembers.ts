/*
 * Removes members on the service and then gives changeMembers the map without them; a failed
 * request yields no new map.
 */
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpRemoveGroceryBoardMembers } from './groceryBoardRequests';

async function remove(
  access: ServiceAccess,
  board: { readonly id: string },
  users: readonly { readonly publicUserId: string }[],
) {
  const ids = users.map(({ publicUserId }) => publicUserId);
  await changeMembers(access, 'groceryBoard', board.id, async (members) => {
    await fetchSyncHttpRemoveGroceryBoardMembers(access.authToken, board.id, ids);
    // Entries are matched by the member's publicUserId, not by their key. Ids that match nobody
    // leave the map unchanged.
    return Object.fromEntries(
      Object.entries(members).filter(([, member]) => !ids.includes(member.publicUserId)),
    );
  });
}

export function useSyncRemoveGroceryBoardMembers() {
  return useServiceOperation(remove);
}
