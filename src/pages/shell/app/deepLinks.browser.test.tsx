/*
 * Sends links to the running application as desktop messages, or clicks them in the page, and
 * checks whether they open a view, a card or a dialog, or do nothing. `openLink` turns a query
 * string into the message, and its IDs refer to the shared records. The later tests cover links
 * that meet unsaved input and a card that is now found under another ID.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import type { FakeStoreDesktop } from '../../../../test/pages/createStoreWrapper';
import { createEmptyResponse, renderApplication } from '../../../../test/pages/renderApplication';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';

const ADA = { publicUserId: 'ada', name: 'Ada', email: 'ada@example.com' };

const RECORDS = {
  category: [
    { id: 'home', name: 'Home', position: '8000', isDefault: true },
    { id: 'garden', name: 'Garden', position: '9000' },
  ],
  task: [{ id: 'seeds', title: 'Buy seeds', categoryId: 'garden' }],
  user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
  space: [
    {
      id: 'studio',
      name: 'Studio',
      members: { ada: { ...ADA, permissionLevel: WorkspacePermissionLevel.ADMIN } },
      spacePermissions: ['create_board'],
      currentUserBoards: { spring: {} },
    },
  ],
  board: [
    {
      id: 'spring',
      name: 'Spring',
      spaceId: 'studio',
      members: { ada: { ...ADA, permissionLevel: BoardPermissionLevel.ADMIN } },
      boardPermissions: ['edit_board'],
    },
  ],
  section: [{ id: 'todo', name: 'To do', boardId: 'spring', position: '8000' }],
  card: [{ id: 'glaze', name: 'Glaze', sectionId: 'todo', position: '8000' }],
};

/** The modules of each dialog are compiled on first use. */
const FIRST_USE = { timeout: 90_000 };

/**
 * `action=openlist&listid=garden` becomes a map with the entries `action` → `openlist` and
 * `listid` → `garden`.
 */
const openLink = (desktop: FakeStoreDesktop, link: string) =>
  desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map(new URLSearchParams(link)));

test('links open views, boards and cards, and incomplete or unknown ones do nothing', async () => {
  const { desktop } = await renderApplication(RECORDS);
  const getActiveRow = () => screen.queryByRole('link', { current: 'page' })?.textContent;
  // All links run in one session, so each starts where the previous one led. The link without a
  // list ID and the unknown `openvault` follow `taskstab` and must leave its row active. The digit
  // belongs to the row's text: `Garden1` is the list Garden with its one task.
  for (const [link, row] of [
    ['action=openlist&listid=garden', 'Garden1'],
    ['action=calendartab', 'My Calendar'],
    ['action=opentask&taskid=seeds', 'All my tasks1'],
    ['action=openmyday', 'My Day'],
    ['action=taskstab', 'All my tasks1'],
    ['action=openlist', 'All my tasks1'],
    ['action=openvault&listid=garden', 'All my tasks1'],
    ['action=openmydaysuggestions', 'My Day'],
    ['action=openboard&boardid=spring', 'Spring'],
  ] as const) {
    openLink(desktop, link);
    await expect.poll(getActiveRow, { message: link }).toBe(row);
  }
  // No record has the ID `lost`, so a message must appear instead of a card.
  openLink(desktop, 'action=opencard&cardid=lost');
  await screen.findByText('Task not found.');
  openLink(desktop, 'action=opencardactivity&cardid=glaze');
  await screen.findByRole('complementary', { name: 'Chat & Activity' }, FIRST_USE);
});

test("a click on a card's copied link opens the card in this window", async () => {
  const note = 'https://service.example/web/ul?action=opencard&cardid=glaze';
  // The address is put into a task's note, so the click comes from text shown in the page and not
  // from a desktop message.
  const { desktop } = await renderApplication({
    ...RECORDS,
    task: RECORDS.task.map((task) => ({ ...task, note })),
  });
  openLink(desktop, 'action=opentask&taskid=seeds');
  await userEvent.click(await screen.findByRole('link', { name: note }, FIRST_USE));
  await screen.findByRole('dialog', { name: 'Glaze' }, FIRST_USE);
});

test("a card's link in a text can't bring another action with it", async () => {
  await renderApplication(RECORDS);
  const link = document.createElement('a');
  // `action` occurs twice. A map built from these parameters would keep the last value,
  // `connectzoom`, although the address begins like that of a card.
  link.href = 'https://service.example/web/ul?action=opencard&cardid=glaze&action=connectzoom&code=theirs';
  document.body.append(link);
  let isHandled: boolean | undefined;
  // Notes whether the click was already claimed when it reached the link, then cancels it, since
  // following the link would leave the test page. If the listener never ran, `isHandled` would
  // stay undefined and the check would fail.
  link.addEventListener('click', (event) => {
    isHandled = event.defaultPrevented;
    event.preventDefault();
  });
  link.click();
  expect(isHandled).toBe(false);
});

// The first column is completed with `action=` and may carry further parameters. A string must
// equal the dialog's whole name, while a pattern may match a part of it.
test.each([
  ['boardmembers&boardid=spring', 'Members'],
  ['boardtags&boardid=spring', 'Board tags'],
  ['openmydaybg', /Choose your background/],
  ['opennotificationcenter', 'Notifications'],
  ['addlist', 'Add a new list'],
  ['addtag', 'New Tag'],
  ['createboard', /New board name/],
  ['openbrowseboards&spaceid=studio', 'Browse boards'],
  ['createspace', 'Choose your shared space.'],
  ['openmanagespaces', 'Studio'],
])('the link %s opens the dialog %s', async (link, name) => {
  const { desktop } = await renderApplication(RECORDS);
  openLink(desktop, `action=${link}`);
  await screen.findByRole('dialog', { name }, FIRST_USE);
});

test('a link that would remove a dialog with unsaved input asks first', async () => {
  const { desktop } = await renderApplication(RECORDS);
  const getActiveRow = () => screen.queryByRole('link', { current: 'page' })?.textContent;
  openLink(desktop, 'action=calendartab');
  // The calendar view opens this dialog by itself, so it has to be closed before the one that
  // takes the input can be opened.
  await screen.findByRole('dialog', { name: 'Connect your calendar' }, FIRST_USE);
  await userEvent.keyboard('{Escape}');
  await button('Create').click();
  const title = page.getByRole('textbox', { name: 'Title' });
  await title.fill('Buy flowers');

  // Declining must keep the typed title as well as the view, so both are checked after the
  // question has gone.
  openLink(desktop, 'action=opentask&taskid=seeds');
  await button('Cancel').click();
  await expect.element(button('Yes')).not.toBeInTheDocument();
  await expect.element(title).toHaveValue('Buy flowers');
  expect(getActiveRow()).toBe('My Calendar');

  // Two links arrive before the question is answered. A single `Yes` must lead to the later one,
  // the list Garden.
  openLink(desktop, 'action=opentask&taskid=seeds');
  openLink(desktop, 'action=openlist&listid=garden');
  await button('Yes').click();
  await expect.poll(getActiveRow).toBe('Garden1');
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull();

  // With the dialog gone, the next link must work without a question.
  openLink(desktop, 'action=calendartab');
  await expect.poll(getActiveRow).toBe('My Calendar');
});

test('a link that was copied before its card moved to another board opens the card there', async () => {
  const { desktop, fetch } = await renderApplication(RECORDS);
  // The card `former` isn't among the records. The response for it mentions `glaze`, which is the
  // only clue to the card that must open.
  const feed = { data: [{ text: [{ type: 'card', id: 'glaze', text: 'Glaze' }] }], is_last_page: true };
  fetch.mockImplementation(async (input) => {
    // The replacement serves every request, so the address is read from either form of input and
    // all others still get an empty response.
    const url = input instanceof Request ? input.url : String(input);
    return url.includes('/card/former') ? Response.json(feed) : createEmptyResponse(url);
  });
  openLink(desktop, 'action=opencard&cardid=former');
  await screen.findByRole('dialog', { name: 'Glaze' }, FIRST_USE);
});
