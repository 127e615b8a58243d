import { BoardStatus } from '../../../model/enums/BoardStatus';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';

type Spaces = ReadonlyMap<string, SpaceRecord>;
type AnyBoard = BoardRecord | GroceryBoardRecord;

/** For each kind of board, the workspace field that lists the user's memberships. */
const MEMBERSHIP_FIELDS = {
  board: 'currentUserBoards',
  groceryBoard: 'currentUserGroceryBoards',
} as const;

export type BoardKind = keyof typeof MEMBERSHIP_FIELDS;

export function isUserOnBoard(space: SpaceRecord, kind: BoardKind, boardId: string): boolean {
  const entry = space[MEMBERSHIP_FIELDS[kind]]?.[boardId];
  return entry != null && entry !== false;
}

function filterActive<Board extends AnyBoard>(
  kind: BoardKind,
  spaces: Spaces,
  boards: ReadonlyMap<string, Board>,
) {
  return new Map(
    [...boards].filter(([id, { status, spaceId }]) => {
      const space = spaces.get(spaceId);
      // A board can be synced before its workspace. Treat it as active until then.
      return status === BoardStatus.ACTIVE && (!space || isUserOnBoard(space, kind, id));
    }),
  );
}

/** Returns the boards that are not archived and that the user is a member of. */
export function filterActiveBoards(
  spaces: Spaces,
  boards: ReadonlyMap<string, BoardRecord>,
): Map<string, BoardRecord> {
  return filterActive('board', spaces, boards);
}

export function filterActiveGroceryBoards(
  spaces: Spaces,
  boards: ReadonlyMap<string, GroceryBoardRecord>,
): Map<string, GroceryBoardRecord> {
  return filterActive('groceryBoard', spaces, boards);
}

export function groupBoardBySpace<Board extends AnyBoard>(
  boards: ReadonlyMap<string, Board>,
): Map<string, Map<string, Board>> {
  const groups = new Map<string, Map<string, Board>>();
  for (const [id, board] of boards) {
    groups.set(board.spaceId, (groups.get(board.spaceId) ?? new Map<string, Board>()).set(id, board));
  }
  return groups;
}
