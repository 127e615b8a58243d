/*
 * Adds members through the service first and then works out the board's new member map, which
 * changeMembers receives from the callback.
 */
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpAddGroceryBoardMembers } from './groceryBoardRequests';

async function add(access: ServiceAccess, board: { readonly id: string }, users: readonly Member<unknown>[]) {
  await changeMembers(access, 'groceryBoard', board.id, async (members) => {
    // This must be awaited before the map is built: if the request fails, the callback rejects and
    // returns no new members.
    await fetchSyncHttpAddGroceryBoardMembers(access.authToken, board.id, users);
    const permissionLevel = BoardPermissionLevel.MEMBER;
    // Everyone added gets the MEMBER level, and an entry already stored under the same id is
    // replaced.
    const added = users.map((user) => [user.publicUserId, { ...user, permissionLevel }] as const);
    return { ...members, ...Object.fromEntries(added) };
  });
}

/** Returns a function that adds existing workspace members to a grocery board. */
export function useSyncAddGroceryBoardMembers() {
  return useServiceOperation(add);
}
