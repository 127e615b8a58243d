/*
 * Renders single updates with a router and a store of fixed records, then checks their text, their
 * links and their response to clicks. `renderUpdate` does the setup and gathers the results, and
 * the tests vary only the fields of the update and the props. Stored texts such as 'Old name'
 * differ on purpose from the names in the store, so the output shows which of the two was used.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { createUpdate, FEED_RECORDS } from '../../../../../test/pages/FakeFeeds';
import type { ActivityItem, ActivityUpdate as Update } from '../../../data/activity/ActivityUpdate';
import { ActivityUpdate, type ActivityUpdateProps } from './ActivityUpdate';

// Queries on `screen` search the whole document, so what an earlier test rendered would be counted
// too.
afterEach(cleanup);

/**
 * The two attachments belong to the same card and differ in the scheme of their URL, which decides
 * whether a link is shown.
 */
const RECORDS = {
  ...FEED_RECORDS,
  cardAttachment: [
    { id: 'recipe', cardId: 'bowls', url: 'https://files.example/recipe.pdf' },
    { id: 'hostile', cardId: 'bowls', url: 'javascript:alert(1)' },
  ],
};

/**
 * `props` is spread last, so a test can override the board as well.
 */
async function renderUpdate(fields: Partial<Update>, props: Partial<ActivityUpdateProps> = {}) {
  const { wrapper } = await createStoreWrapper(RECORDS);
  const { container } = render(
    <MemoryRouter>
      <ActivityUpdate data={createUpdate(1, fields)} boardId="plan" {...props} />
    </MemoryRouter>,
    { wrapper },
  );
  // `text` belongs to the first `.ActivityText`, which is the sentence and not the quote when both
  // are shown. It is undefined if there is none.
  return {
    container,
    text: container.querySelector('.ActivityText')?.textContent,
    links: [...container.querySelectorAll('a')].map((link) => link.getAttribute('href')),
  };
}

// The columns are the item's type and ID, the text expected and the link targets expected. The
// board 'plan' is stored as 'Old name' but reads 'Plan', while the missing board falls back to
// 'Old name'. A card links to its page but keeps the stored text.
test.each<[ActivityItem['type'], string, string, string[]]>([
  ['board', 'plan', 'Plan', ['/boards/plan']],
  ['board', 'gone', 'Old name', []],
  ['card', 'bowls', 'Old name', ['/boards/plan/activity/tasks/bowls']],
  ['card', 'gone', 'Old name', []],
  ['section', 'todo', 'To do', []],
  ['tag', 'red', 'red', []],
  ['user', 'bob', 'Bob', []],
  ['user', 'gone', 'Old name', []],
  ['checklistItem', 'trim', 'Old name', []],
  ['cardAttachment', 'recipe', 'Old name', ['https://files.example/recipe.pdf']],
  ['cardAttachment', 'hostile', 'Old name', []],
])('the %s "%s" reads "%s" and links to %j', async (type, id, text, links) => {
  // The container is ignored by `toMatchObject`, but arrays must match in full, so `[]` demands
  // that there is no link.
  expect(await renderUpdate({ text: [{ type, id, text: 'Old name' }] })).toMatchObject({ text, links });
});

test('markup and script links in a comment stay plain text', async () => {
  const text = '<img src=x onerror=alert(1)> [a](javascript:alert(1)) javascript://a.io/%0aalert(1) www.a.io';
  const shown = await renderUpdate({ isChat: true, text: [{ type: 'text', text }] });
  // Equal text content means that the tag and the brackets appear as typed. Only the bare domain
  // at the end becomes a link, with https added.
  expect(shown).toMatchObject({ text, links: ['https://www.a.io'] });
  expect(shown.container.querySelector('img')).toBeNull();
});

// `count` is the number of `onClose` calls expected, and `1 - count` the number of messages: 1 and
// 0 for the card that exists, 0 and 1 for the one that is gone.
test.each([
  ['the card that a file was added to', 'cardAttachment', 'card', 'bowls', 1],
  ['nothing and says so, if the card is gone', 'text', 'card', 'gone', 0],
] as const)('a click beside the text of a notification opens %s', async (_, first, type, id, count) => {
  const [onClose, onInteract] = [vi.fn(), vi.fn()];
  const items = [
    { type: first, id: 'recipe', text: 'Recipe' },
    { type, id, text: 'Low bowls' },
  ];
  const { container } = await renderUpdate(
    { text: items },
    { theme: 'notificationCenter', onClose, onInteract },
  );
  // The avatar is no control, so the handler clicks the card's link instead, passing over the
  // file's link because it has a target. That click bubbles back to the same handler, which
  // reports it then, so `onInteract` is called once and not twice.
  fireEvent.click(container.querySelector('.ActivityUpdate__avatar') as Element);
  expect([onClose, onInteract].map(({ mock }) => mock.calls.length)).toEqual([count, 1]);
  expect(screen.queryAllByText('The task Low bowls was archived, moved or deleted')).toHaveLength(1 - count);
});

// The quote makes this chat entry a sentence with a link. With no actions given, the quote takes
// its card from that sentence.
test("a comment in a board's feed leads to its card", async () => {
  const { container, links } = await renderUpdate({
    isChat: true,
    text: [{ type: 'card', id: 'bowls', text: 'Low bowls' }],
    quoteText: [{ type: 'text', text: 'Too thin?' }],
  });
  expect(links).toEqual(['/boards/plan/activity/tasks/bowls']);
  expect(container.querySelector('blockquote')?.dataset.opensCard).toBe('true');
});

// Unlike in a feed, the path has no activity drawer before the card. A comment adds the chat at
// the end.
test.each([
  [true, '/boards/plan/tasks/bowls/activity'],
  [false, '/boards/plan/tasks/bowls'],
])('a notification (comment: %s) leads to %s', async (isChat, link) => {
  const text: ActivityItem[] = [{ type: 'card', id: 'bowls', text: 'Low bowls' }];
  const { links } = await renderUpdate({ isChat, text }, { theme: 'notificationCenter' });
  expect(links).toEqual([link]);
});

// The first emoji consists of several code points but counts as one, and the spaces are trimmed. A
// digit alone is no emoji here, although Unicode gives it the Emoji property.
test.each([
  [' 👩🏽‍🎨 ', true],
  ['👍 yes', false],
  ['1', false],
])('the comment "%s" is shown large: %s', async (text, isLarge) => {
  const { container } = await renderUpdate({ isChat: true, text: [{ type: 'text', text }] });
  expect(container.querySelector('.ActivityUpdate__emoji') !== null).toBe(isLarge);
});

// Reading the type of a null item throws. In `text` this removes the whole entry, so no text is
// found, but in `quoteText` the inner boundary drops just the quote and the sentence remains.
test.each([
  ['text', undefined],
  ['quoteText', 'Update 1'],
])('a malformed %s is left out', async (field, text) => {
  // React logs caught errors to the console. The spy is restored before the expectations, so a
  // failing one can't leave the console muted.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const shown = await renderUpdate({ [field]: [null] });
  log.mockRestore();
  expect(shown.text).toBe(text);
  expect(shown.container.querySelector('blockquote')).toBeNull();
});

test.each([
  ['bowls', 2],
  ['gone', 0],
])('the card "%s" is offered %i actions', async (card, count) => {
  // Both actions name the same card, and each adds one button if the card is in the store. No
  // `onDismiss` is passed, so no dismiss button is counted.
  const actions = (['myday', 'comment'] as const).map((type) => ({ type, payload: { card } }));
  await renderUpdate({ actions }, { theme: 'notificationCenter' });
  expect(screen.queryAllByRole('button')).toHaveLength(count);
});
