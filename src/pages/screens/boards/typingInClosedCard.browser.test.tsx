/*
 * Checks in a real browser what becomes of text that a user is typing when its place on the board
 * closes. Each test renders a Kanban board, opens a field, types, lets something close it, and
 * then compares the recorded writes with the expected ones. Texts in progress have to be saved
 * once, or dropped on Escape, and keys typed after the closing must not reach the board. Changes
 * by other members are played in through receive, whose second argument on desktop lists the ids
 * of removed records.
 */
import { act, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { getSection, renderKanbanBoard } from '../../../../test/pages/renderKanbanBoard';
import { NEW_ITEM_DRAFTS_USS_KEY } from '../../../model/config/storageKeys';
import { getUserSessionStorageKeyNameInStorage } from '../../auth/userSessionStorageKeys';
// Compiling the view on first use can take longer than a test waits for an element.
import './table/BoardTableView';

type KanbanBoard = Awaited<ReturnType<typeof renderKanbanBoard>>;

test.each([
  [
    'the keyboard',
    (tile: HTMLElement) => {
      // Focusing from code can make React update, hence act. Enter then opens the focused tile.
      act(() => tile.focus());
      return userEvent.keyboard('{Enter}');
    },
  ],
  ['the mouse', (tile: HTMLElement) => userEvent.click(tile)],
])(
  'after another member has archived the card that was opened with %s, what the user goes on typing does nothing',
  async (_, open) => {
    const { desktop } = await renderKanbanBoard({ Todo: 'abc' });
    await open(screen.getByRole('button', { name: 'b' }));
    const note = await screen.findByRole('textbox', { name: 'Note' });
    await userEvent.click(note);
    await userEvent.keyboard('thin');
    // The card goes away while the cursor is still in its note.
    act(() => desktop.receive({}, { card: ['b'] }));
    await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
    // The note typed before the closing must still have been written, as the last write.
    expect(desktop.written.at(-1)).toMatchObject({ card: [{ id: 'b', note: 'thin' }] });
    await screen.findByText('The task b was archived, moved or deleted');

    // Counted after the note has been saved, so the comparison below covers just the keys that
    // follow.
    const count = desktop.written.length;
    // Enter opens a focused tile, as in the keyboard case above, so these keys would show up in a
    // dialog or a write if the focus had fallen onto the board.
    await userEvent.keyboard(' coat{Enter}{Enter}{ArrowDown}{Enter} x');
    expect([screen.queryByRole('dialog'), desktop.written.length]).toEqual([null, count]);
  },
);

/** The ways in which the place can close, in which somebody is typing. */
const CLOSINGS = {
  'another member archives the section': ({ desktop }: KanbanBoard) =>
    act(() => desktop.receive({}, { section: ['Done'], card: ['c'] })),
  'another member makes the writer a viewer': ({ receive }: KanbanBoard) =>
    receive('board', 'plan', { boardPermissions: [] }),
  'another member removes the writer from the board': ({ desktop }: KanbanBoard) =>
    act(() => desktop.receive({}, { board: ['plan'], section: ['Todo', 'Done'], card: ['a', 'b', 'c'] })),
  'the writer opens another screen': () =>
    userEvent.click(screen.getByRole('link', { name: /^All my tasks/ })),
};

// Each entry gives the name for the title and the function that closes the place.
test.each(Object.entries(CLOSINGS))('a card that is being written when %s is kept', async (_, close) => {
  const board = await renderKanbanBoard({ Todo: 'ab', Done: 'c' });
  const section = screen.getByRole('region', { name: 'Done' });
  await userEvent.click(within(section).getByRole('button', { name: 'Add Task' }));
  // The keyboard types into whatever has the focus, so the test waits until the new card's field
  // has it.
  await expect.poll(() => document.activeElement?.matches('[contenteditable="true"]')).toBe(true);
  // No Enter follows, so the save has to come from the closing.
  await userEvent.keyboard('thin coat');
  await close(board);
  // Polls, as the write may come a little later. toMatchObject also compares the length of arrays,
  // so a second write or a second card would fail.
  await expect
    .poll(() => board.getWrites())
    .toMatchObject([{ card: [{ name: 'thin coat', sectionId: 'Done' }] }]);
});

test('a card that is being written when the writer opens another view of the board is created once', async () => {
  const board = await renderKanbanBoard({ Todo: 'ab', Done: 'c' });
  await userEvent.click(within(getSection('Done')).getByRole('button', { name: 'Add Task' }));
  await expect.poll(() => document.activeElement?.matches('[contenteditable="true"]')).toBe(true);
  await userEvent.keyboard('thin coat');
  const draftsName = getUserSessionStorageKeyNameInStorage(NEW_ITEM_DRAFTS_USS_KEY);
  // Waits until the draft is stored, so that the view changes when the text exists both in the
  // field and in the storage.
  await expect.poll(() => board.desktop.stored.get(draftsName)).toContain('thin coat');
  await userEvent.click(screen.getByRole('button', { name: 'View: Kanban' }));
  await userEvent.click(await screen.findByText('Table'));
  await within(await screen.findByRole('table')).findByRole('button', { name: 'thin coat' });
  // A field with a text would stand in place of its button.
  await expect.poll(() => screen.getAllByRole('button', { name: 'Add Task' })).toHaveLength(2);
  // Collects the cards of all writes, with an empty list for writes that have none. One match
  // means that the card was created once.
  expect(board.getWrites().flatMap(({ card = [] }) => card)).toMatchObject([{ name: 'thin coat' }]);
});

// slice(1) leaves out the archived section, which closes the place of a card but not that of a new
// section's name. It relies on that entry staying first in CLOSINGS.
test.each(Object.entries(CLOSINGS).slice(1))(
  'a section whose name is being written when %s is kept',
  async (_, close) => {
    const board = await renderKanbanBoard({ Todo: 'ab', Done: 'c' });
    await userEvent.click(screen.getByRole('button', { name: 'Add section' }));
    await userEvent.keyboard('Drying');
    await close(board);
    await expect
      .poll(() => board.getWrites())
      .toMatchObject([{ section: [{ name: 'Drying', boardId: 'plan' }] }]);
  },
);

test.each<[string, (board: KanbanBoard) => unknown, object[]]>([
  [
    'is kept when another member removes the writer from the board',
    CLOSINGS['another member removes the writer from the board'],
    [{ tag: [{ name: 'Urgent', boardId: 'plan' }] }],
  ],
  ['is discarded by Escape', () => userEvent.keyboard('{Escape}'), []],
])('a new tag whose name is being written %s', async (_, close, expected) => {
  // The third value of each case is the full list of writes; the empty one for Escape demands that
  // nothing was written.
  const board = await renderKanbanBoard({ Todo: 'ab', Done: 'c' });
  board.openLink({ action: 'boardtags', boardid: 'plan' });
  await userEvent.click(await screen.findByRole('button', { name: 'New tag' }));
  await expect.poll(() => document.activeElement?.matches('textarea')).toBe(true);
  await userEvent.keyboard('Urgent');
  await close(board);
  // Waits for the dialog to go before reading the writes: an empty list would match at once, even
  // if the closing were still under way.
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
  expect(board.getWrites()).toMatchObject(expected);
});

/** A sign-out lets the pages save twice, and a user who cancels it goes on with the same page. */
test.each<[string, (board: KanbanBoard) => unknown, object[]]>([
  [
    'section',
    () => userEvent.click(screen.getByRole('button', { name: 'Add section' })),
    [{ section: [{ name: 'Drying' }] }],
  ],
  [
    'tag',
    async ({ openLink }) => {
      openLink({ action: 'boardtags', boardid: 'plan' });
      await userEvent.click(await screen.findByRole('button', { name: 'New tag' }));
      // The new tag's name is typed into a textarea, which must have the focus before the shared
      // part of the test types.
      await expect.poll(() => document.activeElement?.matches('textarea')).toBe(true);
    },
    [{ tag: [{ name: 'Drying' }] }],
  ],
])('a new %s whose name is being written at a sign-out is created once', async (_, open, expected) => {
  const board = await renderKanbanBoard({ Todo: 'ab' });
  await open(board);
  await userEvent.keyboard('Drying');
  // The first event has to save the name, and the second must not create the record again.
  for (let i = 0; i < 2; i++) act(() => void window.dispatchEvent(new Event('pagehide')));
  // Read without polling, so the write must be there as soon as the events have been handled.
  expect(board.getWrites()).toMatchObject(expected);
});

test.each<[string, (board: KanbanBoard) => unknown, object[]]>([
  [
    'is kept when another member removes the writer from the board',
    ({ desktop }) =>
      act(() =>
        desktop.receive(
          {},
          { board: ['plan'], section: ['Todo', 'Done'], card: ['a', 'b', 'c'], tag: ['t'] },
        ),
      ),
    [{ tag: [{ id: 't', name: 'Urgent' }] }],
  ],
  [
    'is kept when another member deletes the tag',
    ({ desktop }) => act(() => desktop.receive({}, { tag: ['t'] })),
    [{ tag: [{ id: 't', name: 'Urgent' }] }],
  ],
  [
    'does not replace the one that another member has given it since',
    async ({ receive }) => {
      // The other member's name carries the time 9, while the user's edit began from a tag with
      // the time 5. The expected write still carries 5, which marks it as older than 'Soon'.
      await receive('tag', 't', { name: 'Soon', nameUpdateTime: 9 });
      await userEvent.click(screen.getByRole('button', { name: 'Save' }));
    },
    [{ tag: [{ id: 't', name: 'Urgent', nameUpdateTime: 5 }] }],
  ],
])('a new name for a tag %s', async (_, change, expected) => {
  // nameUpdateTime is the value that the last case expects back unchanged in the write.
  const tag = { id: 't', boardId: 'plan', name: 'Late', position: '8000', nameUpdateTime: 5 };
  const board = await renderKanbanBoard({ Todo: 'ab', Done: 'c' }, { tag: [tag] });
  board.openLink({ action: 'boardtags', boardid: 'plan' });
  await userEvent.click(await screen.findByRole('button', { name: /Edit/ }));
  await expect.poll(() => document.activeElement?.matches('textarea')).toBe(true);
  // Selects the old name 'Late' first, so that the typed text replaces it instead of being added
  // to it.
  await userEvent.keyboard('{Control>}a{/Control}Urgent');
  await change(board);
  await expect.poll(() => board.getWrites()).toMatchObject(expected);
});
