/*
 * Runs the card's chat in a real browser against a fake feed, from the connector down to the
 * comment field. `renderChat` sets up the feed, the store and the page, and returns handles to
 * each. A test then changes the feed, the card's unread mark or the input, and waits for the page
 * to follow. Real layout matters here, since several tests measure scroll positions.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { createUpdate, createUpdates, FakeFeeds, FEED_RECORDS } from '../../../../test/pages/FakeFeeds';
import { CardRecord } from '../../../model/records/CardRecord';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { CardActivity } from './CardActivity';
import { CardActivityConnector } from './CardActivityConnector';
import '../../kit/tokens.css';
import '../../kit/base.css';

afterEach(cleanup);

/**
 * Takes the unread mark from the card in the store, so `setUnread` reaches the chat the way a
 * synced change does. The fixed height makes a longer feed overflow, without which there would be
 * nothing to scroll.
 */
function Pane({ onRead }: { onRead: () => void }) {
  const isUnread = !!useSyncQueryModelById('card', 'bowls')?.hasUnreadActivity;
  return (
    <div style={{ height: 400 }}>
      <CardActivityConnector cardId="bowls" boardId="plan" isVisible>
        {(feed) => (
          <CardActivity {...feed} isVisible close={() => {}} hasUnreadMessages={isUnread} onRead={onRead} />
        )}
      </CardActivityConnector>
    </div>
  );
}

/**
 * `commentCount` is the number of updates the feed starts with; with `isChat` false they are
 * activity instead of comments. The fake `fetch` and the `meta` element must be in place before
 * the render, because loading starts with it.
 */
async function renderChat(commentCount: number, isChat = true) {
  const feeds = new FakeFeeds(createUpdates(commentCount, { isChat }));
  const fetch = vi.spyOn(window, 'fetch').mockImplementation(feeds.fetch);
  const service = Object.assign(document.createElement('meta'), {
    name: 'velmo-service',
    content: 'https://service.example',
  });
  document.head.append(service);
  // Runs after a failed test too, so neither the element nor the fake `fetch` leaks into the next
  // one.
  onTestFinished(() => {
    service.remove();
    fetch.mockRestore();
  });
  const { wrapper, desktop } = await createStoreWrapper(FEED_RECORDS);
  const onRead = vi.fn();
  // Another `key` makes React discard the pane and mount a new one, which is how `reopen` imitates
  // closing and opening the card. The store around it stays.
  const renderPane = (key: string) => (
    <MemoryRouter>
      <Pane key={key} onRead={onRead} />
    </MemoryRouter>
  );
  const { rerender } = render(renderPane('first'), { wrapper });
  const editor = await screen.findByRole('textbox', { name: 'Add a comment...' });
  // Sends a whole card record, because the unread mark is a field of the card. `act` lets React
  // finish the resulting renders first.
  const setUnread = (hasUnreadActivity: boolean) =>
    act(() =>
      desktop.receive({
        card: [CardRecord.create({ ...FEED_RECORDS.card[0], id: 'bowls', hasUnreadActivity })],
      }),
    );
  const scroller = document.querySelector('.ScrollView__container') as HTMLElement;
  const reopen = () => rerender(renderPane('second'));
  return { feeds, fetch, editor, scroller, onRead, setUnread, reopen };
}

const getTop = (text: string) => screen.getByText(text).getBoundingClientRect().top;
/**
 * Leaves room for fractions of a pixel: 1000 - 599.5 - 400 is 0.5 and counts as the bottom, while
 * 10 pixels left do not.
 */
const isAtBottom = ({ scrollHeight, scrollTop, clientHeight }: Element) =>
  scrollHeight - scrollTop - clientHeight < 2;

test('starts at the newest comment, and loads older ones at the top without moving the text', async () => {
  // The pages expected here hold 20 updates: first 26 to 45, then 6 to 25. That is why 25 is
  // absent at first and 5 after the second load.
  const { scroller } = await renderChat(45);
  await screen.findByText('Update 45');
  await expect.poll(() => isAtBottom(scroller)).toBe(true);
  expect(screen.queryByText('Update 25')).toBeNull();

  scroller.scrollTop = 0;
  // Measured after the scroll and before the older page arrives. The same text must then be within
  // half a pixel of this place, though 20 entries were added above it.
  const top = getTop('Update 26');
  await screen.findByText('Update 6');
  expect(getTop('Update 26')).toBeCloseTo(top, 0);
  expect(screen.queryByText('Update 5')).toBeNull();
});

test('follows new comments at the bottom; further up they stay unread until the user goes to them', async () => {
  const { feeds, scroller, onRead, setUnread } = await renderChat(15);
  await screen.findByText('Update 15');
  // The update is in the feed before the mark changes, so a load that follows the mark can find
  // it.
  feeds.updates.push(createUpdate(16, { isChat: true }));
  setUnread(true);
  await screen.findByText('Update 16');
  await expect.poll(() => isAtBottom(scroller)).toBe(true);
  await expect.poll(() => onRead).toHaveBeenCalled();
  // `onRead` is a mock and doesn't reset the mark, so the test does it. Otherwise the next
  // `setUnread(true)` would change nothing.
  setUnread(false);

  // Forgets the calls for update 16, which would break the check that 17 is still unread.
  onRead.mockClear();
  scroller.scrollTop = 0;
  feeds.updates.push(createUpdate(17, { isChat: true }));
  setUnread(true);
  const arrow = await screen.findByRole('button', { name: 'New messages' });
  expect(scroller.scrollTop).toBe(0);
  expect(onRead).not.toHaveBeenCalled();
  await userEvent.click(arrow);
  await expect.poll(() => onRead).toHaveBeenCalled();
  await expect.poll(() => screen.queryByRole('button', { name: 'New messages' })).toBeNull();
});

test('posts mentions and line breaks once, never a blank, and keeps what is typed meanwhile', async () => {
  const { feeds, editor } = await renderChat(0);
  let respond = () => {};
  // The promise runs this function at once, so `respond` is the real resolver before anything is
  // posted.
  feeds.postDelay = new Promise<void>((resolve) => {
    respond = resolve;
  });
  await userEvent.click(editor);
  // A lone space is submitted and then deleted. The single post expected at the end shows that the
  // blank one wasn't sent.
  await userEvent.keyboard(' {Enter}{Backspace}');
  for (const [query, name] of [
    ['@Bo', /Bob/],
    ['@Ev', /Everyone/],
  ] as const) {
    // While the list of names is open, Enter picks the selected option instead of sending. The
    // space after each mention in `content` isn't typed here; picking adds it.
    await userEvent.keyboard(query);
    await screen.findByRole('option', { name, selected: true });
    await userEvent.keyboard('{Enter}');
  }
  // Shift and Enter break the line, the next Enter sends, and the one after it comes while the
  // post is still held back, so it must not send again. "More" is typed in that time and has to
  // survive when the sent text is cleared.
  await userEvent.keyboard('{Shift>}{Enter}{/Shift}Look{Enter}{Enter}More');
  respond();

  await expect.poll(() => editor.textContent).toBe('More');
  const text = (value: string) => ({ type: 'text', text: value });
  const content = [
    { type: 'user', id: 'bob', text: 'Bob' },
    text(' '),
    { type: 'userGroup', id: 'everyone', text: 'Everyone' },
    text(' '),
    text('\n'),
    text('Look'),
  ];
  expect(feeds.posts).toMatchObject([{ path: '/me/updates/card/bowls/comment', body: { content } }]);
  expect(feeds.posts).toHaveLength(1);
  expect(screen.getByRole('listitem').textContent).toContain('@Bob @Everyone \nLook');
});

test('a click on an empty part of the box starts the comment', async () => {
  const { editor } = await renderChat(1);
  // Takes the focus away first, so that the click alone can bring it back.
  (document.activeElement as HTMLElement).blur();
  const tools = document.querySelector('.AddChatComment__tools') as HTMLElement;
  await userEvent.click(tools, { position: { x: tools.offsetWidth / 2, y: 10 } });
  expect(document.activeElement).toBe(editor);
});

test('the emoji picker stays open for several emojis until the comment is sent', async () => {
  const { editor } = await renderChat(0);
  await userEvent.click(await screen.findByRole('button', { name: 'Emoji picker' }));
  const emoji = await screen.findByRole('option', { name: 'grinning face' });
  // The second click on the same option works only if the first one left the picker open.
  await userEvent.click(emoji);
  await userEvent.click(emoji);
  await expect.poll(() => editor.textContent).toBe('😀😀');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => screen.queryByRole('dialog', { name: 'Emoji picker' })).toBeNull();
});

test('a comment that fails says so, stays in the field and can be sent again with the same ID', async () => {
  const { feeds, editor } = await renderChat(0);
  const fetch = vi.mocked(window.fetch);
  // Clears the recorded calls but keeps the fake behaviour, so only the calls from here on are
  // searched below.
  fetch.mockClear();
  feeds.failing = /comment$/;
  await userEvent.click(editor);
  await userEvent.keyboard('Too thin{Enter}');
  await screen.findByText(/Your comment wasn’t sent/);
  expect(editor.textContent).toBe('Too thin');

  feeds.failing = null;
  await userEvent.keyboard('{Enter}');
  await expect.poll(async () => (await screen.findByRole('listitem')).textContent).toContain('Too thin');
  await expect.poll(() => editor.textContent).toBe('');
  // Two requests carry the text, and the set of their bodies has one member. The bodies are
  // therefore equal to the letter, including the ID.
  const bodies = fetch.mock.calls
    .map(([, init]) => String(init?.body))
    .filter((body) => /Too thin/.test(body));
  expect([bodies.length, new Set(bodies).size]).toEqual([2, 1]);
});

test('a card whose news are no comments shows its activity until the user hides it', async () => {
  // The feed's one update is no comment, so the chat looks empty until the unread mark brings the
  // activity into view.
  const { onRead, setUnread } = await renderChat(1, false);
  await screen.findByText(/Wanna chat/i);
  setUnread(true);
  await screen.findByText('Update 1');
  await expect.poll(() => onRead.mock.calls.length).toBeGreaterThan(0);
  await userEvent.click(screen.getByRole('button', { name: 'Hide activity' }));
  await screen.findByText(/Wanna chat/i);
  await userEvent.click(screen.getByRole('button', { name: 'Show activity' }));
  await screen.findByText('Update 1');
});

test('comments that were read before can be read again offline', async () => {
  const { fetch, reopen } = await renderChat(3);
  await screen.findByText('Update 3');
  // From here on each request fails, so what the reopened pane shows can't come from the network.
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  reopen();
  // The new pane starts without the text, which proves that the match on the next line isn't left
  // over from the old one. The alert then reports the failed load beside the comments.
  expect(screen.queryByText('Update 3')).toBeNull();
  await screen.findByText('Update 3');
  await screen.findByRole('alert');
});
