/*
 * Creates boards from templates in one request, together with any grocery boards, and writes the
 * response to the store. Positions for the template boards are computed here from the workspace's
 * active boards, while the grocery boards are sent as the caller gave them.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { BoardRecord } from '../../../model/records/BoardRecord';
import { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { filterActiveBoards, groupBoardBySpace } from './activeBoards';
import { fetchSyncHttpCreateBoardsFromTemplates, type NewGroceryBoardData } from './boardCreationRequests';
import { mapCompositeBoardResponseToStoreUpdate } from './mapCompositeBoardResponseToStoreUpdate';
import { type ChosenMembers, getPosition, normalizeMembers } from './newBoards';

export interface TemplateChoice {
  readonly workspace: { readonly id: string };
  /** The `templateDataKey` of each template. */
  readonly templates: readonly string[];
  /** The ID of each new board. Send the same IDs on a retry, so that a lost response can't duplicate a board. */
  readonly boardIds?: readonly string[];
  readonly groceryBoards: readonly NewGroceryBoardData[];
  readonly members: ChosenMembers;
  readonly signal?: AbortSignal | undefined;
}

async function create(
  { authToken, read, update }: ServiceAccess,
  { workspace: { id: spaceId }, templates, boardIds = [], groceryBoards, members, signal }: TemplateChoice,
) {
  const { space, board } = read();
  let position = getPosition(groupBoardBySpace(filterActiveBoards(space, board)).get(spaceId));
  // IDs are assigned before the reversal, so that `boardIds[index]` still belongs to the template
  // at that index. Each position is then placed before the previous one: for templates A, B, C,
  // first C gets a position, then B before C and A before B, which sorts as A, B, C.
  const boardsData = templates
    .map((templateDataKey, index) => ({
      id: boardIds[index] ?? createGlobalModelId('uuid4'),
      templateDataKey,
    }))
    .toReversed()
    .map((board) => {
      position = Positioning2.getNewFirst(position);
      return { ...board, position, spaceId };
    });
  const response = await fetchSyncHttpCreateBoardsFromTemplates({
    authToken,
    spaceId,
    boardsData,
    groceryBoards,
    members: normalizeMembers(members),
    signal,
  });
  // The store may have changed during the request, so it is read again instead of reusing the
  // earlier state.
  update(mapCompositeBoardResponseToStoreUpdate(read(), spaceId, response));
  const { comparePositionProperty } = Positioning2;
  // The result is built from the response, not from the store, and sorted because the order of the
  // response isn't relied on.
  return {
    sortedBoards: response.boards.map((data) => BoardRecord.create(data)).sort(comparePositionProperty),
    sortedGroceryBoards: response.groceryBoard
      .map((data) => GroceryBoardRecord.create(data))
      .sort(comparePositionProperty),
  };
}

/** The new boards are placed before the workspace's other boards, in the order of their templates. */
export function useSyncCreateBoardsFromTemplates() {
  return useServiceOperation(create);
}
