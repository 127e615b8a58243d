import { BoardRecord } from '../../../model/records/BoardRecord';
import { CardRecord } from '../../../model/records/CardRecord';
import { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { SectionRecord } from '../../../model/records/SectionRecord';
import { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { changeRecord } from '../updates/changeRecord';
import type { SyncUpdates } from '../updates/SyncUpdates';
import type { CompositeBoardsResponse } from './boardCreationRequests';

/**
 * Returns the updates that add newly created boards and their content to the store. If a sync has delivered a
 * board before the response arrived, the synced copy is newer and is kept.
 */
export function mapCompositeBoardResponseToStoreUpdate(
  store: SyncStoreSnapshot,
  spaceId: string,
  { boards = [], groceryBoard = [], sections = [], cards = [], tags = [] }: Partial<CompositeBoardsResponse>,
): SyncUpdates | undefined {
  const space = store.space.get(spaceId);
  if (!space) return undefined;
  const newBoards = boards.filter(({ id }) => !store.board.has(id));
  const newGroceryBoards = groceryBoard.filter(({ id }) => !store.groceryBoard.has(id));
  const isOnNewBoard = ({ boardId }: { boardId?: string | undefined }) =>
    newBoards.some(({ id }) => id === boardId);
  const newSections = sections.filter(isOnNewBoard);
  const memberships = {
    currentUserBoards: { ...space.currentUserBoards, ...toMemberships(newBoards) },
    currentUserGroceryBoards: { ...space.currentUserGroceryBoards, ...toMemberships(newGroceryBoards) },
  };
  return {
    space: [changeRecord('space', space, memberships, store.clientSyncCounter)],
    board: boards.map((data) =>
      BoardRecord.create({ ...(store.board.get(data.id) ?? data), createdByCurrentUser: true, dirty: 1 }),
    ),
    groceryBoard: newGroceryBoards.map((data) => GroceryBoardRecord.create({ ...data, dirty: 1 })),
    section: newSections.map((data) => SectionRecord.create(data)),
    card: cards
      .filter(({ sectionId }) => newSections.some(({ id }) => id === sectionId))
      .map((data) => CardRecord.create(data)),
    tag: tags.filter(isOnNewBoard).map((data) => TeamsTagRecord.create(data)),
  };
}

function toMemberships(boards: readonly { readonly id: string }[]): Record<string, true> {
  return Object.fromEntries(boards.map(({ id }) => [id, true]));
}
