/*
 * Creates a grocery board on the service and puts the answer into the store. The position is
 * worked out from local data before the request, and the store is written only after the request
 * succeeds.
 */
import { filterActiveGroceryBoards, groupBoardBySpace } from '../boards/activeBoards';
import { mapCompositeBoardResponseToStoreUpdate } from '../boards/mapCompositeBoardResponseToStoreUpdate';
import { type ChosenMembers, createGroceryBoard, getPosition, normalizeMembers } from '../boards/newBoards';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';

interface NewGroceryBoard {
  readonly spaceRecord: { readonly id: string };
  readonly id: string;
  readonly name: string;
  readonly members: ChosenMembers;
  readonly spaceInvites?: readonly string[];
}

async function create(
  { authToken, read, update }: ServiceAccess,
  { spaceRecord: { id: spaceId }, members, ...values }: NewGroceryBoard,
) {
  const { space, groceryBoard } = read();
  // The lookup gives undefined for a workspace without active grocery boards, so getPosition has
  // to accept that.
  const position = getPosition(
    groupBoardBySpace(filterActiveGroceryBoards(space, groceryBoard)).get(spaceId),
  );
  const board = await createGroceryBoard({
    ...values,
    authToken,
    spaceId,
    position,
    members: normalizeMembers(members),
  });
  // The store is read again here, since the earlier snapshot may be out of date once the request
  // has finished.
  update(mapCompositeBoardResponseToStoreUpdate(read(), spaceId, { groceryBoard: [board] }));
  return board;
}

/** The new board is placed before the workspace's other grocery boards. */
export function useSyncCreateGroceryBoard() {
  return useServiceOperation(create);
}
