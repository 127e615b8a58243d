/*
 * Changes the members of a board on the service first and then mirrors the change in the local
 * store. Each operation awaits its request before it touches the store, so a rejected request
 * leaves the stored members as they were. Adding and changing levels share one store step, while
 * removal drops keys instead. The exported hooks hand these operations to useServiceOperation,
 * which supplies the access argument.
 */
import { mapValues, omit } from 'es-toolkit';
import type { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import { type BoardReference, changeBoard } from '../boards/changeBoard';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import {
  fetchSyncHttpAddBoardMembers,
  fetchSyncHttpRemoveBoardMembers,
  fetchSyncHttpUpdateBoardMembers,
} from './boardMemberRequests';

/** Each person with their new level, keyed by public user ID. */
export type BoardMemberChanges = Readonly<
  Record<string, readonly [member: Omit<Member<unknown>, 'permissionLevel'>, level: BoardPermissionLevel]>
>;

/**
 * The service needs just the levels, so the member details in each pair are dropped here and used
 * later for the store.
 */
function toLevels(changes: BoardMemberChanges) {
  return mapValues(changes, ([, level]) => level);
}

function storeMembers(access: ServiceAccess, board: BoardReference, changes: BoardMemberChanges): void {
  const changed = mapValues(changes, ([member, permissionLevel]) => ({ ...member, permissionLevel }));
  // Merges into the members that changeBoard passes in, so people not named in the changes stay.
  // An entry with the same public user ID is replaced as a whole, not merged field by field.
  changeBoard(access, board, ({ members }) => ({ members: { ...members, ...changed } }));
}

async function add(access: ServiceAccess, board: BoardReference, changes: BoardMemberChanges) {
  await fetchSyncHttpAddBoardMembers(access.authToken, board.id, toLevels(changes));
  storeMembers(access, board, changes);
}

async function changeLevels(access: ServiceAccess, board: BoardReference, changes: BoardMemberChanges) {
  await fetchSyncHttpUpdateBoardMembers(access.authToken, board.id, toLevels(changes));
  storeMembers(access, board, changes);
}

async function remove(
  access: ServiceAccess,
  board: BoardReference,
  removed: readonly { readonly publicUserId: string }[],
) {
  const ids = removed.map(({ publicUserId }) => publicUserId);
  await fetchSyncHttpRemoveBoardMembers(access.authToken, board.id, ids);
  // The members are keyed by public user ID, so the list sent to the service also names the keys
  // to omit.
  changeBoard(access, board, ({ members }) => ({ members: omit(members, ids) }));
}

/** Returns a function that adds members of the workspace to a board. */
export function useSyncAddBoardMembers() {
  return useServiceOperation(add);
}

/** Returns a function that changes the permission levels of a board's members. */
export function useSyncUpdateBoardMembers() {
  return useServiceOperation(changeLevels);
}

export function useSyncRemoveBoardMembers() {
  return useServiceOperation(remove);
}
