/*
 * Builds plain partial records for tests about cards, linked by their IDs: the user lists the
 * workspace, the workspace lists its boards, and sections and tags name their board. There are no
 * cards unless the caller passes some.
 */
import { BoardPermissionLevel } from '../../src/model/enums/BoardPermissionLevel';
import { ShowCardCheckboxMode } from '../../src/model/enums/ShowCardCheckboxMode';
import type { TestRecords } from './createStoreWrapper';

const createMember = (publicUserId: string, name: string) => ({
  publicUserId,
  name,
  email: `${publicUserId}@example.com`,
  profilePicture: null,
  permissionLevel: BoardPermissionLevel.MEMBER,
});

/**
 * A workspace with the boards "Studio" (sections "todo" and "done") and "Shop" (section "orders"), in which the
 * signed-in user "ada" may edit cards but not archive them. `records` replaces whole kinds.
 */
export function createCardRecords(
  records: TestRecords = {},
  showCheckboxForCards = ShowCardCheckboxMode.Everywhere,
): TestRecords {
  // Both boards get these same objects, so a change to `members` in place would show on "Studio"
  // and "Shop" alike.
  const board = {
    spaceId: 'team',
    boardPermissions: ['edit_board'],
    members: { ada: createMember('ada', 'Ada'), bo: createMember('bo', 'Bo') },
  } as const;
  // `records` is spread last so that it wins. Passing one tag removes both "glaze" and "kiln", and
  // passing `space` makes `showCheckboxForCards` ineffective.
  return {
    user: [{ id: 'ada', currentUserSpaces: ['team'] }],
    space: [
      { id: 'team', name: 'Team', showCheckboxForCards, currentUserBoards: { studio: true, shop: true } },
    ],
    board: [
      { ...board, id: 'studio', name: 'Studio', position: '8000' },
      { ...board, id: 'shop', name: 'Shop', position: '7000' },
    ],
    section: [
      { id: 'todo', boardId: 'studio', name: 'To do', position: '7000' },
      { id: 'done', boardId: 'studio', name: 'Done', position: '8000' },
      { id: 'orders', boardId: 'shop', name: 'Orders', position: '8000' },
    ],
    tag: [
      { id: 'glaze', boardId: 'studio', name: 'Glaze', color: '#2fc14a', position: '7000' },
      { id: 'kiln', boardId: 'studio', name: 'Kiln', color: '#ff3d56', position: '8000' },
    ],
    ...records,
  };
}
