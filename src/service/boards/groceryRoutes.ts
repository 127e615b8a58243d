/*
 * Registers signed-in endpoints that create, join, leave, archive and restore grocery boards and
 * change their members. Handlers for an existing board load it from the change set, check the
 * caller's access or state, and then edit it there. Membership edits replace the board's `members`
 * object, from which the rules in memberRules.ts derive the access grants.
 */
import { z } from 'zod';
import { forbidden } from '../http/ServiceError';
import { BoardStatus } from '../kinds/enums';
import { id } from '../kinds/RecordKind';
import { name, text } from '../kinds/texts';
import type { Service } from '../Service';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { findAlreadyCreated, findToLeave, levelOf, requireSpace } from './access';
import { assertCanLeave } from './assertCanLeave';
import { createBoard, NewBoardMembers } from './createBoard';
import { assertBelowSharedBoardLimit, MemberIds, toBoardMembers } from './invitations';
import { addMembers, createMember, membersOf, removeMembers } from './members';

const Board = z.object({ groceryBoardId: id });

/** Routes for grocery boards. All members of a grocery board have the same permissions. */
export function addGroceryRoutes(service: Service): void {
  const { routes, reader } = service;

  const NewBoard = NewBoardMembers.extend({
    id,
    spaceId: id,
    name,
    position: text.nullable().default(null),
  });
  routes.signedIn('POST', '/me/grocery_boards/create', NewBoard, (board, changes, { user }) => {
    // A repeated request with the same ID creates nothing, but still gets the board as its answer.
    if (!findAlreadyCreated(changes, 'groceryBoard', board.id))
      createBoard(service, changes, 'groceryBoard', board);
    // The returned function runs after the transaction, so it reads the board with the creator's
    // access already in place.
    return () => reader.read(user, 'groceryBoard', board.id);
  });

  routes.signedIn('POST', '/me/grocery_boards/join', Board, ({ groceryBoardId }, changes, { user }) => {
    const board = changes.get('groceryBoard', groceryBoardId);
    const space = requireSpace(changes, String(board.data.spaceId));
    // Workspace guests can't add themselves. A member can still add them below, because
    // `toBoardMembers` only checks that they belong to the workspace.
    if (isRemoved(board) || levelOf(changes, space) === 'GUEST') throw forbidden();
    // The response to an earlier request was lost, and this board may be the last one that the limit allows.
    if (levelOf(changes, board) !== null) return;
    // Must come before the user is added, so that this board doesn't count against them. With a
    // limit of 3, a user with 2 shared boards may join, and one with 3 is refused.
    assertBelowSharedBoardLimit(service, changes, [{ publicUserId: user }]);
    addMembers(changes, board, [createMember(changes, user, 'MEMBER')]);
  });

  routes.signedIn('POST', '/me/grocery_boards/leave', Board, ({ groceryBoardId }, changes, { user }) => {
    const board = findToLeave(changes, 'groceryBoard', groceryBoardId);
    if (board) removeUsers(changes, board, [user]);
  });

  routes.signedIn('POST', '/me/grocery_boards/archive', Board, ({ groceryBoardId }, changes) =>
    changes.remove(requireGroceryBoard(changes, groceryBoardId)),
  );

  // Works on archived boards, since `requireGroceryBoard` checks only permissions. The change of
  // status makes the member rules resend the workspace to the board's members.
  routes.signedIn('POST', '/me/grocery_boards/restore', Board, ({ groceryBoardId }, changes) =>
    changes.set(requireGroceryBoard(changes, groceryBoardId), { status: BoardStatus.ACTIVE }),
  );

  const MembersInput = Board.extend({ members: MemberIds });
  routes.signedIn(
    'POST',
    '/me/grocery_boards/members/add',
    MembersInput,
    ({ groceryBoardId, members }, changes) => {
      const board = requireGroceryBoard(changes, groceryBoardId);
      const requested = members.map((member) => ({ ...member, permission: 'MEMBER' }));
      // One ID from outside the workspace makes this throw, so nobody from the list is added.
      const added = toBoardMembers(changes, changes.get('space', board.data.spaceId), requested);
      // Drops those already on the board before the limit is checked. Otherwise, naming a current
      // member who is at the limit would make the whole request fail.
      const newMembers = added.filter(({ publicUserId }) => !membersOf(board.data)[publicUserId]);
      assertBelowSharedBoardLimit(service, changes, newMembers);
      addMembers(changes, board, newMembers);
    },
  );

  routes.signedIn(
    'POST',
    '/me/grocery_boards/members/remove',
    MembersInput,
    ({ groceryBoardId, members }, changes) =>
      removeUsers(
        changes,
        requireGroceryBoard(changes, groceryBoardId),
        members.map(({ memberPuid }) => memberPuid),
      ),
  );
}

/**
 * Checks and removes one user at a time, so that each check sees the board as the previous removal
 * left it. Checking the whole list up front would judge every user against the full membership.
 */
function removeUsers(changes: RecordChanges, board: StoredRecord, users: readonly string[]): void {
  for (const user of users) {
    assertCanLeave(user, [board]);
    removeMembers(changes, board, [user]);
  }
}

/**
 * Throws unless the caller is a member of the grocery board or an admin of its workspace. Admins are allowed
 * so that a board without active members can still be managed.
 */
function requireGroceryBoard(changes: RecordChanges, id: string): StoredRecord {
  const board = changes.get('groceryBoard', id);
  const space = changes.get('space', board.data.spaceId);
  if (levelOf(changes, board) === null && levelOf(changes, space) !== 'ADMIN') throw forbidden();
  return board;
}
