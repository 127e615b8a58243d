import { BoardPermissionLevel } from '../../src/model/enums/BoardPermissionLevel';
import { ShowCardCheckboxMode } from '../../src/model/enums/ShowCardCheckboxMode';
import type { BoardRecord } from '../../src/model/records/BoardRecord';
import type { CardRecord } from '../../src/model/records/CardRecord';
import type { TestRecords } from './createStoreWrapper';

const MEMBER_RIGHTS = ['edit_board', 'view_archive', 'archive_card', 'delete_card'];
const RIGHTS = {
  [BoardPermissionLevel.ADMIN]: [...MEMBER_RIGHTS, 'edit_members', 'archive_board', 'create_template'],
  [BoardPermissionLevel.MEMBER]: MEMBER_RIGHTS,
  [BoardPermissionLevel.VIEWER]: [],
};

interface Options {
  /** The level of the signed-in user, Ada, on the board "Plan". Bob is an admin. */
  level?: BoardPermissionLevel | undefined;
  /** Further fields of the board "Plan". */
  board?: Partial<BoardRecord> | undefined;
  /** By default a card is named after its ID and is in the section "To do". */
  cards?: readonly (Partial<CardRecord> & { id: string })[] | undefined;
}

function getAccess(level: BoardPermissionLevel) {
  const member = (publicUserId: string, name: string, permissionLevel: BoardPermissionLevel) => ({
    [publicUserId]: { publicUserId, name, email: `${publicUserId}@example.com`, permissionLevel },
  });
  return {
    spaceId: 'studio',
    boardPermissions: RIGHTS[level],
    members: { ...member('ada', 'Ada', level), ...member('bob', 'Bob', BoardPermissionLevel.ADMIN) },
  };
}

/**
 * Returns the records of a workspace with four boards: "Plan" and "Shop" can take cards, "Empty" has no
 * sections, and on "News" the user is a viewer.
 */
export function createTeamRecords({ level = BoardPermissionLevel.ADMIN, board, cards = [] }: Options = {}) {
  return {
    user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
    category: [{ id: 'home', name: 'Home', isDefault: true, position: '8000' }],
    space: [
      {
        id: 'studio',
        name: 'Studio',
        spacePermissions: ['create_board'],
        showCheckboxForCards: ShowCardCheckboxMode.Everywhere,
        currentUserBoards: { plan: true, shop: true, empty: true, news: true },
      },
    ],
    board: [
      { id: 'plan', name: 'Plan', position: '1000', ...getAccess(level), ...board },
      { id: 'shop', name: 'Shop', position: '2000', ...getAccess(BoardPermissionLevel.MEMBER) },
      { id: 'empty', name: 'Empty', position: '3000', ...getAccess(BoardPermissionLevel.MEMBER) },
      { id: 'news', name: 'News', position: '4000', ...getAccess(BoardPermissionLevel.VIEWER) },
    ],
    section: [
      { id: 'todo', name: 'To do', boardId: 'plan', position: '1000' },
      { id: 'doing', name: 'Doing', boardId: 'plan', position: '2000' },
      { id: 'shelf', name: 'Shelf', boardId: 'shop', position: '1000' },
      { id: 'drafts', name: 'Drafts', boardId: 'news', position: '1000' },
    ],
    tag: ['red', 'green', 'blue'].map((id, index) => ({
      id,
      name: id,
      boardId: 'plan',
      color: '#0080ff',
      position: `${index + 1}000`,
    })),
    card: cards.map((card, index) => ({
      name: card.id,
      sectionId: 'todo',
      position: `${index + 1}000`,
      ...card,
    })),
  } satisfies TestRecords;
}
