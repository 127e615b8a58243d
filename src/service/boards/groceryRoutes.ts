import { z } from 'zod';
import { forbidden } from '../http/ServiceError';
import { BoardStatus } from '../kinds/enums';
import { id, text } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { findAlreadyCreated, levelOf, requireSpace } from './access';
import { assertCanLeave } from './assertCanLeave';
import { createBoard, NewBoardMembers } from './createBoard';
import { assertBelowSharedBoardLimit, MemberIds, toBoardMembers } from './invitations';
import { addMembers, createMember, membersOf, removeMembers } from './members';

const Board = z.object({ groceryBoardId: id });

/** Shopping lists of a workspace: all who belong to one have the same rights. */
export function addGroceryRoutes(service: Service): void {
  const { routes, reader } = service;

  const NewBoard = NewBoardMembers.extend({
    id,
    spaceId: id,
    name: text,
    position: text.nullable().default(null),
  });
  routes.signedIn('POST', '/me/grocery_boards/create', NewBoard, (board, changes, { user }) => {
    if (!findAlreadyCreated(changes, 'groceryBoard', board.id))
      createBoard(service, changes, 'groceryBoard', board);
    return () => reader.read(user, 'groceryBoard', board.id);
  });

  routes.signedIn('POST', '/me/grocery_boards/join', Board, ({ groceryBoardId }, changes, { user }) => {
    const board = changes.get('groceryBoard', groceryBoardId);
    const space = requireSpace(changes, String(board.data.spaceId));
    if (isRemoved(board) || levelOf(changes, space) === 'GUEST') throw forbidden();
    assertBelowSharedBoardLimit(service, changes, [{ publicUserId: user }]);
    addMembers(changes, board, [createMember(changes, user, 'MEMBER')]);
  });

  routes.signedIn('POST', '/me/grocery_boards/leave', Board, ({ groceryBoardId }, changes, { user }) =>
    removePeople(changes, open(changes, groceryBoardId), [user]),
  );

  routes.signedIn('POST', '/me/grocery_boards/archive', Board, ({ groceryBoardId }, changes) =>
    changes.remove(open(changes, groceryBoardId)),
  );

  routes.signedIn('POST', '/me/grocery_boards/restore', Board, ({ groceryBoardId }, changes) =>
    changes.set(open(changes, groceryBoardId), { status: BoardStatus.ACTIVE }),
  );

  const People = Board.extend({ members: MemberIds });
  routes.signedIn(
    'POST',
    '/me/grocery_boards/members/add',
    People,
    ({ groceryBoardId, members }, changes) => {
      const board = open(changes, groceryBoardId);
      const people = members.map((member) => ({ ...member, permission: 'MEMBER' }));
      const added = toBoardMembers(changes, changes.get('space', board.data.spaceId), people);
      const newcomers = added.filter(({ publicUserId }) => !membersOf(board.data)[publicUserId]);
      assertBelowSharedBoardLimit(service, changes, newcomers);
      addMembers(changes, board, newcomers);
    },
  );

  routes.signedIn(
    'POST',
    '/me/grocery_boards/members/remove',
    People,
    ({ groceryBoardId, members }, changes) =>
      removePeople(
        changes,
        open(changes, groceryBoardId),
        members.map(({ memberPuid }) => memberPuid),
      ),
  );
}

function removePeople(changes: RecordChanges, board: StoredRecord, users: readonly string[]): void {
  for (const user of users) {
    assertCanLeave(user, [board]);
    removeMembers(changes, board, [user]);
  }
}

/** Admins of the workspace may see to every list, so that one can outlive its last member. */
function open(changes: RecordChanges, id: string): StoredRecord {
  const board = changes.get('groceryBoard', id);
  const space = changes.get('space', board.data.spaceId);
  if (levelOf(changes, board) === null && levelOf(changes, space) !== 'ADMIN') throw forbidden();
  return board;
}
