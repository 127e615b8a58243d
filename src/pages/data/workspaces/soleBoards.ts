import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';

type BoardMember = Member<BoardPermissionLevel>;

interface WithMembers {
  readonly members: Readonly<Record<string, BoardMember>>;
}

/** Sets of boards, keyed by public user ID. */
export type BoardsByUserId<Board> = ReadonlyMap<string, ReadonlySet<Board>>;

/** Groups the boards on which exactly one member passes the test by that member. */
function groupBySoleMember<Board extends WithMembers>(
  boards: ReadonlyMap<string, Board>,
  test: (member: BoardMember) => boolean,
): BoardsByUserId<Board> {
  const groups = new Map<string, Set<Board>>();
  for (const board of boards.values()) {
    const [member, second] = Object.values(board.members).filter(test);
    if (!member || second) continue;
    groups.set(member.publicUserId, (groups.get(member.publicUserId) ?? new Set<Board>()).add(board));
  }
  return groups;
}

export function calculateUserIdToHisSoleMemberBoards<Board extends WithMembers>(
  boards: ReadonlyMap<string, Board>,
): BoardsByUserId<Board> {
  return groupBySoleMember(boards, () => true);
}

export function calculateUserIdToHisSoleAdminBoards<Board extends WithMembers>(
  boards: ReadonlyMap<string, Board>,
): BoardsByUserId<Board> {
  return groupBySoleMember(boards, ({ permissionLevel }) => permissionLevel === BoardPermissionLevel.ADMIN);
}
