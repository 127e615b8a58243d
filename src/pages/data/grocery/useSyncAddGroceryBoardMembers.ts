import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import { changeMembers } from '../members/changeMembers';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpAddGroceryBoardMembers } from './groceryBoardRequests';

async function add(
  access: ServiceAccess,
  board: { readonly id: string },
  people: readonly Member<unknown>[],
) {
  await changeMembers(access, 'groceryBoard', board.id, async (members) => {
    await fetchSyncHttpAddGroceryBoardMembers(access.authToken, board.id, people);
    const permissionLevel = BoardPermissionLevel.MEMBER;
    const added = people.map((person) => [person.publicUserId, { ...person, permissionLevel }] as const);
    return { ...members, ...Object.fromEntries(added) };
  });
}

/** Gives a function that puts members of the workspace on a grocery board. */
export function useSyncAddGroceryBoardMembers() {
  return useServiceOperation(add);
}
