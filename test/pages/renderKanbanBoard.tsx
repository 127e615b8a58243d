import { act, screen, within } from '@testing-library/react';
import { BoardPermissionLevel } from '../../src/model/enums/BoardPermissionLevel';
import { DesktopIpcAction } from '../../src/model/ipc/DesktopIpcAction';
import type { BoardRecord } from '../../src/model/records/BoardRecord';
import type { CardRecord } from '../../src/model/records/CardRecord';
import { STORE_RECORD_CLASSES, type StoreKind, type StoreRecords } from '../../src/model/store/StoreRecords';
import { getBoardView } from '../../src/pages/screens/boards/boardViews';
import type { TestRecords } from './createStoreWrapper';
import { renderApplication } from './renderApplication';
// Compiling the board's modules on first use can take longer than a test waits for an element.
import '../../src/pages/screens/boards/BoardRoute';
import '../../src/pages/screens/boards/kanban/KanbanView';
import '../../src/pages/screens/boards/selection/CardMultiselectionToolbar';
import '../../src/pages/widgets/cardPane/CardEditPaneModal';
import '../../src/pages/widgets/cards/CardDialogs';
import '../../src/pages/widgets/cards/CardPopups';

const createMember = (id: string, name: string) => ({
  publicUserId: id,
  name,
  email: `${id}@example.com`,
  permissionLevel: BoardPermissionLevel.MEMBER,
});

export const getTestPosition = (index: number) => (0x1000 + index * 16).toString(16);

interface KanbanBoardOptions {
  board?: Partial<BoardRecord>;
  /** Further fields of some cards, by card ID. */
  cards?: Record<string, Partial<CardRecord>>;
  tag?: TestRecords['tag'];
}

/**
 * Starts the whole page and opens a board of which the user, Ada, and Bo are members. `columns` has the cards
 * of each section. The name of each section and card is also its ID.
 */
export async function renderKanbanBoard(
  columns: Record<string, Iterable<string>>,
  { board, cards = {}, tag }: KanbanBoardOptions = {},
) {
  const members = { ada: createMember('ada', 'Ada'), bo: createMember('bo', 'Bo') };
  const boardPermissions = ['edit_board', 'archive_card', 'add_member_to_board'];
  const started = await renderApplication({
    category: [{ id: 'home', name: 'Home', isDefault: true }],
    user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
    space: [{ id: 'studio', name: 'Studio', currentUserBoards: { plan: true } }],
    board: [
      { id: 'plan', name: 'Plan', spaceId: 'studio', position: '8000', members, boardPermissions, ...board },
    ],
    section: Object.keys(columns).map((id, i) => ({
      id,
      name: id,
      boardId: 'plan',
      position: getTestPosition(i),
    })),
    card: Object.entries(columns).flatMap(([sectionId, ids]) =>
      [...ids].map((id, i) => ({ id, name: id, sectionId, position: getTestPosition(i), ...cards[id] })),
    ),
    tag,
  });
  const { desktop, sync } = started;
  // Otherwise the board's toolbar, for which this function waits, could appear before the cards.
  const { webPreferredView } = sync.read().board.get('plan') as BoardRecord;
  await getBoardView(webPreferredView).module.load();
  const openLink = (link: Record<string, string>) =>
    act(() => desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map(Object.entries(link))));
  openLink({ action: 'openboard', boardid: 'plan' });
  await screen.findByRole('group', { name: /^(Members|Invite)$/ });

  const getRecord = <K extends StoreKind>(kind: K, id: string) =>
    (sync.read()[kind] as ReadonlyMap<string, StoreRecords[K]>).get(id);
  /** Simulates another member creating or changing a record. */
  const receive = <K extends StoreKind>(kind: K, id: string, changes: Partial<StoreRecords[K]>) => {
    const RecordClass = STORE_RECORD_CLASSES[kind] as unknown as { create(source: object): object };
    act(() => desktop.receive({ [kind]: [RecordClass.create({ ...getRecord(kind, id), id, ...changes })] }));
  };
  /** Leaves out what the page writes at start-up, such as the user's record. */
  const getWrites = () =>
    desktop.written.filter(({ board, section, card, tag }) =>
      [board, section, card, tag].flat().some(Boolean),
    );
  return { ...started, openLink, getRecord, getWrites, receive };
}

export const getSection = (name: string) => within(screen.getByRole('main')).getByRole('region', { name });

/** Describes the rendered sections and cards, for example as "Todo:ab Done:c". */
export function describeBoard(): string {
  return [...document.querySelectorAll<HTMLElement>('[data-group-id]:has(> section)')]
    .map((column) => {
      const cards = [...column.querySelectorAll('[data-row-focus]')].map(({ textContent }) => textContent);
      return `${column.firstElementChild?.ariaLabel}:${cards.join('')}`;
    })
    .join(' ');
}
