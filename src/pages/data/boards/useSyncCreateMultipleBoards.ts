/*
 * Sends several boards with their content to the service and stores what comes back through the
 * same helper as a single new board.
 */
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpCreateMultipleBoards, type MultipleBoardsBody } from './boardCreationRequests';
import { storeCreatedBoards } from './useSyncCreateBoard';

interface NewBoards {
  readonly spaceRecord: { readonly id: string };
  readonly data: MultipleBoardsBody['boards'];
}

async function create(access: ServiceAccess, { spaceRecord, data }: NewBoards): Promise<BoardRecord[]> {
  // Without this return, an empty list would cost a request, and `storeCreatedBoards` throws when
  // the response has no board.
  if (data.length === 0) return [];
  const spaceId = spaceRecord.id;
  const { board, section, card } = await fetchSyncHttpCreateMultipleBoards(access.authToken, {
    spaceId,
    boards: data,
  });
  // This response has no tags, but the shared format requires the field.
  return storeCreatedBoards(access, spaceId, { boards: board, sections: section, cards: card, tags: [] });
}

/** Returns a function that creates several boards with their sections and cards in one request. */
export function useSyncCreateMultipleBoards() {
  return useServiceOperation(create);
}
