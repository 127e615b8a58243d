import type { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { type Position, Positioning2 } from '../../../model/positions/Positioning2';
import { fetchSyncHttpCreateGroceryBoard } from '../grocery/groceryBoardRequests';
import type { CompositeBoardResponse, RecordData } from '../rest/RecordData';
import { assertNameValid, isBoardNameValid } from '../updates/nameRules';
import {
  type BoardMemberLevels,
  fetchSyncHttpCreateBoard,
  fetchSyncHttpCreateBoardFromTemplate,
} from './boardCreationRequests';

/** Keyed by public user ID. */
export type ChosenMembers = ReadonlyMap<string, { readonly permissionLevel: BoardPermissionLevel }>;

type NewBoard = Omit<Parameters<typeof fetchSyncHttpCreateBoardFromTemplate>[0], 'templateDataKey'> & {
  templateDataKey?: string | null | undefined;
};

export function normalizeMembers(members: ChosenMembers): BoardMemberLevels {
  return new Map(Array.from(members, ([id, { permissionLevel }]) => [id, permissionLevel]));
}

/** Returns a position before all the given boards. */
export function getPosition(boards?: ReadonlyMap<string, { readonly position: Position }> | null): string {
  return Positioning2.getNewFirst(Positioning2.getModelWithMinPosition(boards?.values() ?? [])?.position);
}

/** Creates a board on the service, empty or from a template. The caller writes the result to the store. */
export async function createBoard({ templateDataKey, ...board }: NewBoard): Promise<CompositeBoardResponse> {
  const { authToken, spaceId, id, name, position, members, isPrivate, spaceInvites, description, signal } =
    board;
  assertNameValid('createBoard', name, isBoardNameValid);
  if (templateDataKey) return fetchSyncHttpCreateBoardFromTemplate({ ...board, templateDataKey });
  const created = await fetchSyncHttpCreateBoard(
    authToken,
    spaceId,
    id,
    name,
    position,
    members,
    isPrivate,
    spaceInvites,
    description,
    signal,
  );
  return { boards: [created], cards: [], sections: [], tags: [] };
}

export async function createGroceryBoard(
  board: Parameters<typeof fetchSyncHttpCreateGroceryBoard>[0],
): Promise<RecordData<'groceryBoard'>> {
  assertNameValid('createGroceryBoard', board.name, isBoardNameValid);
  return fetchSyncHttpCreateGroceryBoard(board);
}
