/*
 * Runs the application in a browser against fake feeds behind a mocked `fetch`, and checks the
 * notification center from opening to closing. `openCenter` is the usual start: it renders the app
 * with an unread flag, opens the panel from the bell and returns the handles. Tests then add
 * updates to `feeds` for the server side, deliver records through `desktop` for the sync side, and
 * look at the panel, the store and the recorded posts. An update pushed to `feeds` shows up only
 * after something makes the app load the list again, for which the tests send the unread flag.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createUpdate, createUpdates, FakeFeeds, FEED_RECORDS } from '../../../../test/pages/FakeFeeds';
import { renderApplication } from '../../../../test/pages/renderApplication';
import { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import type { CardRecord } from '../../../model/records/CardRecord';
import { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';
import type { ActivityUpdate } from '../../data/activity/ActivityUpdate';

/**
 * Spread into each later user record as well, so that those records update this user instead of
 * adding another one.
 */
const USER = { id: 'ada', currentUserSpaces: ['studio'] };

/**
 * Both actions refer to the card `bowls`, on which the reply and archive tests rely. The order
 * matters too: one test skips the first action to get only `comment`.
 */
const MENTION = createUpdate(1, {
  isChat: true,
  quoteText: [{ type: 'text', text: 'Too thin?' }],
  actions: (['myday', 'comment'] as const).map((type) => ({ type, payload: { card: 'bowls' } })),
});

/**
 * The title doubles as the id and as part of the button text, so a tip called `lists` has the
 * button "Try lists".
 */
const createTip = (title: string, link: string) => ({
  card_id: title,
  title,
  action_text: `Try ${title}`,
  action_link: link,
});

async function openCenter(updates: ActivityUpdate[], smartCards: object[] = []) {
  const feeds = Object.assign(new FakeFeeds(updates), { smartCards });
  const records = { ...FEED_RECORDS, user: [{ ...USER, hasUnreadNotifications: true }] };
  const { desktop, sync } = await renderApplication(records, () =>
    vi.mocked(fetch).mockImplementation(feeds.fetch),
  );
  const bell = screen.getByRole('button', { name: 'Notifications, some unread' });
  // Opening by keyboard puts the focus on the bell first, which lets a test check that it returns
  // there.
  bell.focus();
  await userEvent.keyboard('{Enter}');
  const center = within(await screen.findByRole('dialog', { name: 'Notifications' }));
  // A string name has to match in full, so this waits until the bell no longer says "some unread".
  // Only then can a test raise the flag again and have it count as a change.
  await screen.findByRole('button', { name: 'Notifications' });
  return { feeds, desktop, sync, bell, center };
}

const waitUntilClosed = () =>
  expect.poll(() => screen.queryByRole('dialog', { name: 'Notifications' })).toBeNull();

test('adds what arrives while it is open, saves a dismissal, and returns the focus on Escape', async () => {
  const { feeds, desktop, bell, center } = await openCenter(createUpdates(2));
  // The update has to be in the feed before the flag arrives, or the reload that the flag causes
  // would not find it.
  feeds.updates.push(createUpdate(3));
  act(() => {
    desktop.confirmWrites();
    desktop.receive({ user: [UserDetailsSyncRecord.create({ ...USER, hasUnreadNotifications: true })] });
  });
  await center.findByText('Update 3');

  // The newest update comes first, so the rows are 3, 2 and 1, and index 1 dismisses Update 2.
  center.getAllByRole('button', { name: 'Dismiss' })[1]?.focus();
  await userEvent.keyboard('{Enter}');
  expect(center.getAllByText(/^Update/).map(({ textContent }) => textContent)).toEqual([
    'Update 3',
    'Update 1',
  ]);
  expect(feeds.posts.map(({ body }) => body)).toEqual([
    { userUpdateIds: ['update-2'], status: ActivityUpdateStatus.Deleted },
  ]);
  await userEvent.keyboard('{Escape}');
  await waitUntilClosed();
  await waitFor(() => expect(document.activeElement).toBe(bell));
});

test('a reply is posted to the card, which then counts as read, and the quote opens its chat', async () => {
  const { feeds, desktop, sync, center } = await openCenter([MENTION]);
  // Looks the card up again on each call, because a change puts a new record into the store.
  const getMentions = () => sync.read().card.get('bowls')?.unreadChatMentionCount;
  const card = sync.read().card.get('bowls') as CardRecord;
  act(() => desktop.receive({ card: [card.set('unreadChatMentionCount', 1)] }));
  // Makes sure that the count was really 1, since the 0 expected after the reply would otherwise
  // prove nothing.
  expect(getMentions()).toBe(1);
  await userEvent.click(center.getByRole('button', { name: 'Add a comment...' }));
  await userEvent.click(await center.findByRole('textbox'));
  await userEvent.keyboard('Yes{Enter}');
  await center.findByRole('button', { name: 'Sent' });
  // The comment id is generated on the client, so only its type can be checked.
  expect(feeds.posts[0]).toMatchObject({
    path: '/me/updates/card/bowls/comment',
    body: { commentId: expect.any(String), content: [{ type: 'text', text: 'Yes' }] },
  });
  expect(center.queryByRole('img', { name: 'Unread' })).toBeNull();
  expect(getMentions()).toBe(0);

  await userEvent.click(center.getByText('Too thin?'));
  await waitUntilClosed();
  // The modules of the board and the card are compiled on first use.
  await screen.findByRole('heading', { name: 'Chat & Activity' });
});

test('a double click on a quote selects a word instead of opening the card', async () => {
  const { center } = await openCenter([MENTION]);
  const quote = center.getByText('Too thin?');
  await userEvent.dblClick(quote);
  // The clicks mark the notification as read, although they don't open the card. Waiting for that
  // shows that they were handled before the selection is checked.
  await waitFor(() => expect(center.queryByRole('img', { name: 'Unread' })).toBeNull());
  // Which of the two words is hit depends on the layout, and some platforms also select the space
  // after it.
  expect(String(getSelection()).trim()).toMatch(/^(Too|thin)$/);
  // A click on selected text only ends the selection.
  await userEvent.click(quote);
  expect(String(getSelection())).toBe('');
  expect(screen.queryByRole('dialog', { name: 'Notifications' })).not.toBeNull();

  await userEvent.click(quote);
  await waitUntilClosed();
});

test('an invite request keeps its buttons after a failure, and loses them once approved', async () => {
  const actions = [{ type: 'accept_invite_request' }, { type: 'deny_invite_request' }] as const;
  const { feeds, center } = await openCenter([createUpdate(1, { actions })]);
  // Only the request to deny fails, so approving can still succeed afterwards.
  feeds.failing = /deny$/;
  await userEvent.click(center.getByRole('button', { name: 'Deny' }));
  await screen.findByText(/An error occurred/);
  const approve = center.getByRole<HTMLButtonElement>('button', { name: 'Approve' });
  // The button is disabled while the first request is settling, and a disabled button can't take
  // the focus.
  await expect.poll(() => approve.disabled).toBe(false);
  approve.focus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => center.queryByRole('button', { name: 'Deny' })).toBeNull();
  // The focused button disappears with the approval, so the focus moves to its row instead of
  // getting lost.
  await waitFor(() => expect(document.activeElement).toBe(center.getByRole('listitem')));
  expect(feeds.posts.at(-1)).toEqual({ path: '/me/updates/invite/accept', body: { id: 'update-1' } });
});

test('an invite request that another admin has answered says so and loses its buttons', async () => {
  const actions = [{ type: 'accept_invite_request' }, { type: 'deny_invite_request' }] as const;
  const { feeds, center } = await openCenter([createUpdate(1, { actions })]);
  // With status 404 the failure means that the request is already answered, so the buttons go
  // away, unlike after the failure in the test above.
  Object.assign(feeds, { failing: /accept$/, failureStatus: 404 });
  await userEvent.click(center.getByRole('button', { name: 'Approve' }));
  await screen.findByText('Another admin has already answered this request');
  await expect.poll(() => center.queryByRole('button', { name: 'Deny' })).toBeNull();
});

test('a filter that matches nothing can be switched off again, and clearing empties the list', async () => {
  const { center } = await openCenter(createUpdates(1));
  const choose = async (name: string) => {
    await userEvent.click(center.getByRole('combobox', { name: 'Filter notifications' }));
    // The options are searched on the whole screen rather than within the center.
    await userEvent.click(await screen.findByRole('option', { name }));
  };
  await choose('Important');
  await center.findByText('You’re all caught up!');
  // The filter must still be there while the list is empty, or there would be no way back to the
  // other updates.
  await choose('All');
  await userEvent.click(await center.findByRole('button', { name: 'Clear all' }));
  await center.findByText('You’re all caught up!');
});

test('a long list is cut above the tips until "See all", and then loads older pages', async () => {
  const { center } = await openCenter(createUpdates(25), [createTip('lists', '')]);
  await center.findByRole('heading', { name: 'lists' });
  // Fewer than 20 of the 25 updates are shown while the tips are below them.
  expect(center.getAllByRole('listitem').length).toBeLessThan(20);
  await userEvent.click(center.getByRole('button', { name: 'See all' }));
  expect(center.queryByRole('heading', { name: 'lists' })).toBeNull();
  // Counting down from Update 25, Update 6 is the 20th row. Scrolling to it brings in the older
  // ones down to Update 1.
  center.getByText('Update 6').scrollIntoView();
  await center.findByText('Update 1');
});

test('a reply being typed in the last row above the tips survives new notifications', async () => {
  // Leaves out the first action of the mention, so the rows offer only the reply.
  const [reply] = MENTION.actions?.slice(1) ?? [];
  const mentions = createUpdates(25, { actions: reply ? [reply] : [] });
  const { feeds, desktop, center } = await openCenter(mentions, [createTip('lists', '')]);
  await center.findByRole('heading', { name: 'lists' });
  // Takes the last row above the tips, because it is the first to be pushed past the cut when
  // newer updates arrive.
  await userEvent.click(center.getAllByRole('button', { name: 'Add a comment...' }).at(-1) as HTMLElement);
  const field = await center.findByRole('textbox');
  await userEvent.keyboard('Yes');

  feeds.updates.push(createUpdate(26), createUpdate(27));
  act(() => {
    desktop.confirmWrites();
    desktop.receive({ user: [UserDetailsSyncRecord.create({ ...USER, hasUnreadNotifications: true })] });
  });
  await center.findByText('Update 27');
  // Typed without another click, so the text only arrives if the field is still the same element
  // and has kept the focus.
  await userEvent.keyboard(', please');
  expect(field.textContent).toBe('Yes, please');
  expect(document.activeElement).toBe(field);
});

test('a half-typed reply whose card is archived by another member says so, and is there when the card returns', async () => {
  const { desktop, sync, center } = await openCenter([MENTION]);
  // Kept for its name in the message and for bringing the same card back later.
  const card = sync.read().card.get('bowls') as CardRecord;
  await userEvent.click(center.getByRole('button', { name: 'Add a comment...' }));
  await center.findByRole('textbox');
  await userEvent.keyboard('Yes');
  // The second argument lists the ids to remove, here the card that the open reply belongs to.
  act(() => desktop.receive({}, { card: ['bowls'] }));
  await screen.findByText(`The task ${card.name} was archived, moved or deleted`);
  expect(center.queryByRole('textbox')).toBeNull();

  act(() => desktop.receive({ card: [card] }));
  // The field doesn't reopen by itself, but the draft "Yes" is there again once it is opened.
  await userEvent.click(await center.findByRole('button', { name: 'Add a comment...' }));
  await expect.poll(() => center.queryByRole('textbox')?.textContent).toBe('Yes');
});

test('a new notification does not push another button under the pointer', async () => {
  const { feeds, desktop, center } = await openCenter(createUpdates(25), [createTip('lists', '')]);
  await center.findByRole('heading', { name: 'lists' });
  // A new row is inserted at the top, so the last one would move down the furthest without a
  // correction.
  const row = center.getAllByRole('listitem').at(-1) as HTMLElement;
  const button = within(row).getByRole('button', { name: 'Dismiss' });
  await userEvent.hover(button);
  // The page has loaded this since the pointer moved.
  await import('../../kit/scroll/PointerAnchor');
  // Measured after hovering and before the update arrives, as the position that has to be kept.
  const { top } = button.getBoundingClientRect();

  feeds.updates.push(createUpdate(26));
  act(() => {
    desktop.confirmWrites();
    desktop.receive({ user: [UserDetailsSyncRecord.create({ ...USER, hasUnreadNotifications: true })] });
  });
  await center.findByText('Update 26');
  await expect.poll(() => button.getBoundingClientRect().top).toBe(top);
});

test('a tip opens web links and deep links, but no script', async () => {
  // Returning null keeps the browser from opening a real tab while the calls are still recorded.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  onTestFinished(() => open.mockRestore());
  const links = {
    script: 'javascript:alert(1)',
    site: 'https://tips.example/',
    board: 'https://service.example/web/ul?action=openboard&boardid=plan',
  };
  const { center } = await openCenter(
    [],
    Object.entries(links).map(([title, link]) => createTip(title, link)),
  );
  // The links are clicked in the order in which they are written. The board comes last because it
  // leads to another screen.
  for (const title of Object.keys(links)) {
    await userEvent.click(await center.findByRole('button', { name: `Try ${title}` }));
  }
  await screen.findByText('Low bowls');
  // The script link opens nothing, and the deep link is handled within the app, so only the
  // website reaches `window.open`.
  expect(open.mock.calls).toEqual([[links.site, '_blank', 'noopener']]);
});

test('the deep link opens it, and a list that fails to load closes it with an error', async () => {
  const { feeds, desktop } = await openCenter([]);
  // Closes the panel that `openCenter` has opened, so that the deep link has to open it anew.
  await userEvent.keyboard('{Escape}');
  await waitUntilClosed();
  // Set before the deep link, since opening the center is what loads the list.
  feeds.failing = /user_updates$/;
  act(() => desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map([['action', 'opennotificationcenter']])));
  await screen.findByText('There was an error. Please try again');
  await waitUntilClosed();
});

test('a list that loads slowly does not change the size of the panel that shows the spinner', async () => {
  let respond = () => {};
  // Hands `resolve` to the test, which decides when the list arrives and can measure the panel
  // before that.
  const response = new Promise<void>((resolve) => {
    respond = resolve;
  });
  const feeds = new FakeFeeds(createUpdates(20));
  await renderApplication(FEED_RECORDS, () =>
    vi.mocked(fetch).mockImplementation(async (...request) => {
      // Only requests for updates are held back. The others are answered at once, so the rest of
      // the app can start.
      if (String(request[0]).includes('/me/updates/')) await response;
      return feeds.fetch(...request);
    }),
  );
  await userEvent.click(screen.getByRole('button', { name: 'Notifications' }));
  const panel = await screen.findByRole('dialog', { name: 'Notifications' });
  // From now on, the panel shows the spinner and keeps its height.
  await expect.poll(() => panel.className).toContain('--keepsHeight');
  const { height } = panel.getBoundingClientRect();

  respond();
  await within(panel).findByText('Update 20');
  expect(panel.getBoundingClientRect().height).toBe(height);
});

test('the panel keeps its height while the list is loaded for another filter', async () => {
  const { center } = await openCenter(createUpdates(5));
  const panel = screen.getByRole('dialog', { name: 'Notifications' });
  const { height } = panel.getBoundingClientRect();
  // A request that never settles keeps the panel in its loading state for as long as the test
  // measures it.
  vi.mocked(fetch).mockImplementation(() => new Promise(() => {}));
  await userEvent.click(center.getByRole('combobox', { name: 'Filter notifications' }));
  await userEvent.click(await screen.findByRole('option', { name: 'Important' }));
  // The old rows have to be gone first, or the height would still be that of the previous list.
  await waitFor(() => expect(center.queryByText('Update 5')).toBeNull());
  expect(panel.getBoundingClientRect().height).toBe(height);
});

test('a long quote scrolls within its notification, so that the next one stays in view', async () => {
  // With 500 lines, the quote would be far taller than the window if it were shown in full.
  const note = [{ type: 'text' as const, text: 'A line of a long note\n'.repeat(500) }];
  const { center } = await openCenter([createUpdate(1), createUpdate(2, { quoteText: note })]);

  // Update 1 is the older one and stands below the long quote, so its bottom edge shows how much
  // room the quote takes up.
  const next = await center.findByText('Update 1');
  await expect.poll(() => next.getBoundingClientRect().bottom).toBeLessThan(window.innerHeight);
});
