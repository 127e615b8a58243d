/*
 * Runs the sidebar's workspace section in a real browser against a rendered application with one
 * workspace, Kiln. Each test builds its starting records with the helpers below, acts through the
 * page or pushes changes with desktop.receive, and then checks the visible rows or the records in
 * desktop.written. The tests that browse boards also answer the service's request for a
 * workspace's boards through a route. Since written collects records in order, the position of an
 * entry shows which action caused it.
 */
import { act, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TestRecords } from '../../../../../test/pages/createStoreWrapper';
import { renderApplication } from '../../../../../test/pages/renderApplication';
import { renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import { DesktopIpcAction } from '../../../../model/ipc/DesktopIpcAction';
import { BoardRecord } from '../../../../model/records/BoardRecord';
import { CardRecord } from '../../../../model/records/CardRecord';
import { GroceryBoardRecord } from '../../../../model/records/GroceryBoardRecord';
import { SpaceRecord } from '../../../../model/records/SpaceRecord';

/**
 * The ID equals the name, so a test can use the same word for the record, its link and the
 * expected write. Passing an empty permission list makes a board that the user can see but not
 * move.
 */
const board = (name: string, position: string, boardPermissions = ['edit_board']) => ({
  id: name,
  name,
  spaceId: 'kiln',
  position,
  boardPermissions,
});

function createRecords(boards: ReturnType<typeof board>[], spacePermissions = ['create_board']): TestRecords {
  // The workspace lists its joined boards as a map from ID to true, so Clay and Glazes become {
  // Clay: true, Glazes: true }. An empty list of boards gives a workspace in which the user has
  // joined none.
  const currentUserBoards = Object.fromEntries(boards.map(({ id }) => [id, true]));
  return {
    category: [{ id: 'home', name: 'Home', isDefault: true, position: '8000' }],
    user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
    space: [{ id: 'kiln', name: 'Kiln', currentUserBoards, spacePermissions }],
    board: boards,
  };
}

const section = () => within(screen.getByRole('region', { name: 'Kiln' }));
/**
 * Reads the rows in document order, so comparing the result with a list of names checks the order
 * as well as the presence of boards.
 */
const getRows = () =>
  section()
    .getAllByRole('link')
    .map((link) => link.textContent);
/**
 * Uses the page's locator rather than a found element, so it looks the link up again at each use
 * and still works after rows have moved.
 */
const link = (name: string) => page.getByRole('link', { name });

test('boards with equal positions are healed and can be reordered, except one that the user only views', async () => {
  const { desktop } = await renderApplication(
    createRecords([board('Clay', '8000'), board('Glazes', '8000'), board('Orders', 'c000', [])]),
  );
  // Clay and Glazes both start at 8000, which leaves no room between them. One write for Glazes
  // alone is enough to separate them, and Clay and Orders keep their positions.
  expect(desktop.written).toMatchObject([{ board: [{ id: 'Glazes' }] }]);

  // Dropping Clay on the last row puts it behind Orders, which gives Glazes, Orders, Clay.
  await link('Clay').dropTo(link('Orders'), { steps: 5 });
  await expect.poll(getRows).toEqual(['Glazes', 'Orders', 'Clay']);
  // Orders was created without permissions, so this key press must change nothing. If it did move,
  // the order below would differ and a write for Orders would appear.
  link('Orders').element().focus();
  await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
  // The same kind of key press on an editable board does work: Glazes goes below Orders, although
  // Orders itself can't be moved.
  link('Glazes').element().focus();
  await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}');
  await expect.poll(getRows).toEqual(['Orders', 'Glazes', 'Clay']);
  // The first entry is the healing write checked above, so it is cut off. What remains is one
  // write for the drop and one for the key press, and none for Orders.
  expect(desktop.written.slice(1)).toMatchObject([
    { board: [{ id: 'Clay' }] },
    { board: [{ id: 'Glazes' }] },
  ]);
});

test('a new grocery list without a position receives one, so that later boards can be placed before it', async () => {
  const records = createRecords([board('Clay', '8000')]);
  const { desktop } = await renderApplication(records);
  const space = SpaceRecord.create({ ...records.space?.[0], currentUserGroceryBoards: { shop: true } });
  // Created without a position, which is the case under test.
  const shop = GroceryBoardRecord.create({ id: 'shop', name: 'Shop', spaceId: 'kiln' });
  act(() => desktop.receive({ space: [space], groceryBoard: [shop] }));
  // Positions compare as text, so one that starts with 7 sorts before Clay's 8000. The write
  // happens without any action by the user, hence the polling.
  await expect
    .poll(() => desktop.written)
    .toMatchObject([{ groceryBoard: [{ id: 'shop', position: expect.stringMatching(/^7/) }] }]);
  expect(getRows()).toEqual(['Shop', 'Clay']);
});

test('a grocery list shares the order of the boards and opens', async () => {
  // The positions 4000, 8000 and c000 put the list last, behind both boards, although it is a
  // different kind of record.
  const records = createRecords([board('Clay', '4000'), board('Glazes', '8000')]);
  const shop = { id: 'shop', name: 'Shop', spaceId: 'kiln', position: 'c000' };
  const { desktop } = await renderApplication({
    ...records,
    space: [{ ...records.space?.[0], currentUserGroceryBoards: { shop: true } }],
    groceryBoard: [shop],
  });
  expect(getRows()).toEqual(['Clay', 'Glazes', 'Shop']);
  link('Shop').element().focus();
  // Moves the list between the two boards. Only its own record is written, as the next checks
  // show; the boards keep their positions.
  await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
  await expect.poll(getRows).toEqual(['Clay', 'Shop', 'Glazes']);
  expect(desktop.written).toMatchObject([{ groceryBoard: [{ id: 'shop' }] }]);
  await link('Shop').click();
  const field = page.getByRole('combobox', { name: 'Add an item' });
  await expect.element(field).toBeVisible();
  await expect.element(link('Shop')).toHaveAttribute('aria-current', 'page');
  // Archived by another member.
  act(() => desktop.receive({}, { groceryBoard: ['shop'] }));
  // With the list gone from the store, both its open page and its row have to disappear, even
  // though the user was looking at it.
  await expect.element(field).not.toBeInTheDocument();
  await expect.element(link('Shop')).not.toBeInTheDocument();
});

test("a board's mark follows its cards from mentions to unread activity to nothing", async () => {
  // Puts the card in the section of Clay unless a test overrides that, so Glazes has no cards and
  // must stay unmarked throughout.
  const card = (id: string, values: Partial<CardRecord>) =>
    CardRecord.create({ id, sectionId: 'open', ...values });
  const { desktop } = await renderApplication({
    ...createRecords([board('Clay', '8000'), board('Glazes', '9000')]),
    section: [{ id: 'open', boardId: 'Clay' }],
    card: [
      card('wedge', { hasUnreadActivity: true, unreadChatMentionCount: 2 }),
      card('throw', { hasUnreadActivity: true, unreadChatMentionCount: 1 }),
      card('archived', { unreadChatMentionCount: 4, status: CardStatus.ARCHIVED }),
    ],
  });
  const getMarks = () =>
    section()
      .getAllByRole('link')
      .map((row) => within(row).queryByRole('img')?.ariaLabel);
  // The mentions of the two active cards add up, 2 + 1 = 3. The archived card's 4 are left out, or
  // the mark would say 7. Mentions also take precedence over the unread activity that both cards
  // have.
  expect(getMarks()).toEqual(['3 unread mentions', undefined]);
  // One card arrives with no unread values and the other with activity but no mentions, so the sum
  // falls to 0 and the plain unread mark takes over.
  act(() => desktop.receive({ card: [card('wedge', {}), card('throw', { hasUnreadActivity: true })] }));
  expect(getMarks()).toEqual(['Unread', undefined]);
  // Removes the last unread card. The archived one is still there with its 4 mentions and must not
  // bring a mark back.
  act(() => desktop.receive({}, { card: ['throw'] }));
  expect(getMarks()).toEqual([undefined, undefined]);
});

test('a workspace leads to the boards of its other members until the user has joined one', async () => {
  // No joined boards, which together with a second member is the state in which the section offers
  // to join existing ones.
  const records = createRecords([]);
  const member = (id: string) => ({
    publicUserId: id,
    email: `${id}@example.com`,
    name: id,
    permissionLevel: WorkspacePermissionLevel.MEMBER,
  });
  const { desktop, routes } = await renderWithService(
    { ...records, space: [{ ...records.space?.[0], members: { ada: member('ada'), bob: member('bob') } }] },
    'Home',
  );
  // Clay is known only to the service at this point, not to the store, so seeing it in the dialog
  // proves that the list was requested.
  routes[SERVICE_PATHS.spaceBoards] = () => ({ board: [board('Clay', '8000')], groceryBoard: [] });
  const joinButton = page.getByRole('button', { name: 'Join existing boards' });
  await joinButton.click();
  await expect.element(page.getByRole('dialog', { name: 'Browse boards' }).getByText('Clay')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  // Closing by keyboard has to return the focus to the button that opened the dialog.
  await expect.element(joinButton).toHaveFocus();

  // Reuses the helper for its workspace record only, which now lists Clay as joined. The board and
  // the workspace arrive together, as they would after joining.
  const { space = [] } = createRecords([board('Clay', '8000')]);
  act(() =>
    desktop.receive({
      board: [BoardRecord.create(board('Clay', '8000'))],
      space: space.map((joined) => SpaceRecord.create(joined)),
    }),
  );
  await expect.element(link('Clay')).toBeVisible();
  await expect.element(joinButton).not.toBeInTheDocument();
});

test("a guest can neither add boards nor manage the workspace, and a deep link lists the workspace's boards", async () => {
  // The empty second list takes away the workspace's create_board permission, while Clay itself
  // stays joined and editable.
  const { desktop, routes } = await renderWithService(createRecords([board('Clay', '8000')], []), 'Home');
  routes[SERVICE_PATHS.spaceBoards] = () => ({ board: [board('Clay', '8000')], groceryBoard: [] });
  expect(section().queryByRole('button', { name: 'More options' })).toBeNull();
  const addButtons = section().getAllByRole<HTMLButtonElement>('button', { name: 'Add new board' });
  // Both add buttons are still rendered for a guest, but disabled; the menu button checked before
  // is missing altogether.
  expect(addButtons.map(({ disabled }) => disabled)).toEqual([true, true]);

  const openLink = (parameters: Record<string, string>) =>
    act(() => desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map(Object.entries(parameters))));
  // Sent before the link that should work. By the time the browse dialog is visible, a management
  // dialog would have shown up as well and made the count below 2.
  openLink({ action: 'openmanagespaces' });
  // Browsing needs no permission to create boards, so this link works for a guest too.
  openLink({ action: 'openbrowseboards', spaceid: 'kiln' });
  await expect.element(page.getByRole('dialog', { name: 'Browse boards' }).getByText('Clay')).toBeVisible();
  expect(screen.getAllByRole('dialog')).toHaveLength(1);
});
