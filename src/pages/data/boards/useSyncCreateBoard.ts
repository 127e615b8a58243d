import { BoardRecord } from '../../../model/records/BoardRecord';
import type { CompositeBoardResponse } from '../rest/RecordData';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { filterActiveBoards, groupBoardBySpace } from './activeBoards';
import { mapCompositeBoardResponseToStoreUpdate } from './mapCompositeBoardResponseToStoreUpdate';
import { type ChosenMembers, createBoard, getPosition, normalizeMembers } from './newBoards';

export interface NewBoard {
  readonly spaceRecord: { readonly id: string };
  /** Send the same ID on a retry, so that a lost response can't result in two boards. */
  readonly id: string;
  readonly name: string;
  readonly members: ChosenMembers;
  readonly isPrivate?: boolean;
  /** E-mail addresses to invite to both the workspace and the board. */
  readonly spaceInvites?: readonly string[];
  readonly templateDataKey?: string | undefined;
  readonly excludeCardsFromTemplateData?: boolean;
}

/** Writes the response to the store and returns its boards. Throws if it has none. */
export function storeCreatedBoards(
  { read, update }: ServiceAccess,
  spaceId: string,
  response: CompositeBoardResponse,
): [BoardRecord, ...BoardRecord[]] {
  const updates = mapCompositeBoardResponseToStoreUpdate(read(), spaceId, response);
  const [first, ...others] = updates?.board ?? response.boards.map((data) => BoardRecord.create(data));
  if (!first) throw new Error('storeCreatedBoards(): the response contains no board');
  update(updates);
  return [first, ...others];
}

async function create(access: ServiceAccess, { spaceRecord: { id: spaceId }, members, ...values }: NewBoard) {
  const { space, board } = access.read();
  const response = await createBoard({
    ...values,
    authToken: access.authToken,
    spaceId,
    position: getPosition(groupBoardBySpace(filterActiveBoards(space, board)).get(spaceId)),
    members: normalizeMembers(members),
  });
  return storeCreatedBoards(access, spaceId, response)[0];
}

/** The new board is placed before the workspace's other boards. */
export function useSyncCreateBoard() {
  return useServiceOperation(create);
}
