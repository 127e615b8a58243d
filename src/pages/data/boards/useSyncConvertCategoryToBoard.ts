/*
 * Has the service turn a list into a board and writes the returned board to the store. The ID of
 * the new board is generated here, anew for each call.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpConvertCategoryToBoard } from './boardCreationRequests';
import { storeCreatedBoards } from './useSyncCreateBoard';

interface Conversion {
  readonly spaceRecord: { readonly id: string };
  readonly categoryId: string;
}

async function convert(access: ServiceAccess, { spaceRecord: { id: spaceId }, categoryId }: Conversion) {
  // The request identifies the list without its tasks, so pending edits must be pushed before the
  // service converts it.
  await access.pushEdits();
  const response = await fetchSyncHttpConvertCategoryToBoard({
    authToken: access.authToken,
    values: {
      boardId: createGlobalModelId('uuid4'),
      categoryId,
      position: Positioning2.NEW_POSITION,
      spaceId,
    },
  });
  return storeCreatedBoards(access, spaceId, response)[0];
}

/** The list and its tasks stay in the store until the next sync. */
export function useSyncConvertCategoryToBoard() {
  return useServiceOperation(convert);
}
