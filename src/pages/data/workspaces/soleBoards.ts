/*
 * Finds, for each user, the boards that have no other member or no other admin. Both calculations
 * pass `groupByMember` a function that picks at most one member of a board, so a board is in at
 * most one user's set, and a user without such boards has no entry.
 */
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';

type BoardMember = Member<BoardPermissionLevel>;

interface WithMembers {
  readonly members: Readonly<Record<string, BoardMember>>;
}

/** Sets of boards, keyed by public user ID. */
export type BoardsByUserId<Board> = ReadonlyMap<string, ReadonlySet<Board>>;

/** Boards for which `findMember` returns undefined are left out. */
function groupByMember<Board extends WithMembers>(
  boards: ReadonlyMap<string, Board>,
  findMember: (board: Board) => BoardMember | undefined,
): BoardsByUserId<Board> {
  const groups = new Map<string, Set<Board>>();
  for (const board of boards.values()) {
    const id = findMember(board)?.publicUserId;
    // `Set.add` returns the set, so this stores a new set and an extended one alike.
    if (id !== undefined) groups.set(id, (groups.get(id) ?? new Set<Board>()).add(board));
  }
  return groups;
}

export function calculateUserIdToHisSoleMemberBoards<Board extends WithMembers>(
  boards: ReadonlyMap<string, Board>,
): BoardsByUserId<Board> {
  return groupByMember(boards, ({ members }) => {
    // With members A and B, `second` is B and the board is left out. Without members, `member` is
    // undefined, which leaves it out too.
    const [member, second] = Object.values(members);
    return second ? undefined : member;
  });
}

const isAdmin = ({ permissionLevel }: BoardMember) => permissionLevel === BoardPermissionLevel.ADMIN;

/**
 * Throws for a board without an admin, so the caller must count the admins first.
 */
function getFirstAdmin({ members }: WithMembers): BoardMember {
  const admin = Object.values(members).find(isAdmin);
  if (!admin) throw new Error('Invariant');
  return admin;
}

export function calculateUserIdToHisSoleAdminBoards<Board extends WithMembers>(
  boards: ReadonlyMap<string, Board>,
): BoardsByUserId<Board> {
  return groupByMember(boards, (board) =>
    Object.values(board.members).filter(isAdmin).length === 1 ? getFirstAdmin(board) : undefined,
  );
}
