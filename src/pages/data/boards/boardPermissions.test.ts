/*
 * Checks `getBoardPermissions` on small boards built from a list of permission levels. The tables
 * cover who may leave or be removed, and how rights and per-level overrides combine. The user with
 * ID '0' is the one asking unless a test says otherwise.
 */
import { expect, test } from 'vitest';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { type BoardWithPermissions, getBoardPermissions } from './boardPermissions';

const { ADMIN, MEMBER, VIEWER } = BoardPermissionLevel;

/** The members' IDs are their indexes. */
function board(
  levels: readonly BoardPermissionLevel[],
  boardPermissions: string[] = [],
  customPermissions: BoardWithPermissions['customPermissions'] = null,
): BoardWithPermissions {
  // `Object.fromEntries` turns the numeric indexes into string keys, so the user ID '0' finds the
  // first member.
  const members = levels.map((permissionLevel, id) => [
    id,
    { publicUserId: `${id}`, email: '', permissionLevel },
  ]);
  return { members: Object.fromEntries(members), boardPermissions, customPermissions };
}

test('nothing is allowed without a board', () => {
  // The one function among the results is taken out, so that the rest can be compared as plain
  // booleans.
  const { canMemberBeRemovedFromBoard, ...flags } = getBoardPermissions('0', null);
  expect(new Set(Object.values(flags))).toEqual(new Set([false]));
  expect(canMemberBeRemovedFromBoard({ publicUserId: '0' })).toBe(false);
});

test.each([
  [
    [ADMIN, MEMBER, VIEWER],
    [false, true, true],
  ],
  [
    [ADMIN, ADMIN],
    [true, true],
  ],
  [[MEMBER], [true, false]], // The second user is not on the board.
])('of the members %j, those who may leave or be removed are %j', (levels, expected) => {
  // The IDs are counted from `expected` and not from `levels`, so a case can ask about someone who
  // is not a member.
  const ids = expected.map((_, index) => `${index}`);
  const { canMemberBeRemovedFromBoard } = getBoardPermissions('0', board(levels));
  expect(ids.map((id) => getBoardPermissions(id, board(levels)).canUserLeaveBoard)).toEqual(expected);
  expect(ids.map((publicUserId) => canMemberBeRemovedFromBoard({ publicUserId }))).toEqual(expected);
});

test.each([
  [[ADMIN], [], { ADMIN: false }, true],
  [[MEMBER], ['archive_card'], {}, true],
  [[MEMBER], ['archive_card'], { MEMBER: false }, false],
  [[MEMBER], [], { MEMBER: true }, true],
  [[VIEWER], [], { MEMBER: true }, false],
  [[VIEWER], [], { VIEWER: true }, true],
  [[], ['archive_card'], { VIEWER: true }, false],
])(
  'level %j with rights %j and overrides %j may archive cards: %s',
  (levels, rights, overrides, expected) => {
    const flags = getBoardPermissions('0', board(levels, rights, { archive_card: overrides }));
    expect(flags.canArchiveCards).toBe(expected);
    // No case grants or overrides `delete_card`, so only an admin may delete. With no members
    // `levels[0]` is undefined, and false is expected.
    expect(flags.canDeleteCards).toBe(levels[0] === ADMIN);
  },
);
