import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { range } from 'es-toolkit';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { pasteText } from '../../../../../test/pages/pasteText';
import { waitForAnimations } from '../../../../../test/pages/renderApplication';
import { renderKanbanBoard } from '../../../../../test/pages/renderKanbanBoard';
import { BoardViewType } from '../../../../model/enums/BoardViewType';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { CardRecord } from '../../../../model/records/CardRecord';
// Compiling the view on first use can take longer than a test waits for an element.
import './BoardTableView';

const SECTIONS = { Todo: 'abc', Doing: 'de', Done: '' };

const renderTable = (sections: Record<string, Iterable<string>> = SECTIONS) =>
  renderKanbanBoard(sections, { board: { webPreferredView: BoardViewType.Table } });

/**
 * Searches only the table, because an open card or a menu may have a button with the same name.
 */
const getTitle = (name: string) => within(screen.getByRole('table')).getByRole('button', { name });

/** Describes the rows from top to bottom, for example as "Todo:ab Done:c". */
function describeTable(): string {
  // The rows are sorted by their index, as the order of the elements in the document need not be
  // the order on the screen. A title adds a space, its name and a colon, and a card adds just its
  // text.
  const rows = [...document.querySelectorAll<HTMLElement>('.TableRowSection, .CardTableRow')];
  return rows
    .toSorted((a, b) => Number(a.dataset.index) - Number(b.dataset.index))
    .map((row) =>
      row.matches('.TableRowSection')
        ? ` ${row.querySelector('h2')?.ariaLabel}:`
        : row.querySelector('[data-row-focus]')?.textContent,
    )
    .join('')
    .trim();
}

/**
 * Presses on the element and then moves 10 pixels to the right at the same height, which starts a
 * drag without changing the place. The move goes to the document, like the later moves and the
 * release.
 */
function pickUp(element: Element): void {
  const { left, top } = element.getBoundingClientRect();
  fireEvent.pointerDown(element, { clientX: left + 2, clientY: top + 5, isPrimary: true });
  fireEvent.pointerMove(document, { clientX: left + 12, clientY: top + 5 });
}

/** Moves the pointer to a part of the row's height: 0 is its top and 1 its bottom. */
function moveTo(id: string, part: number): void {
  const row = document.querySelector(`[data-item-id="${id}"]`);
  if (!row) throw new Error(`The row ${id} is not rendered`);
  const { left, top, height } = row.getBoundingClientRect();
  // For a row with its top at 200 and a height of 40, the part 0.8 gives 232, in the lower half,
  // and 0.2 gives 208, in the upper half.
  fireEvent.pointerMove(document, { clientX: left + 100, clientY: top + part * height });
}

// The values are the dragged card, the row below the pointer, the part of its height and the
// result. The lower half of b puts a behind it, and the upper half of d puts a before it. A
// section's title makes the card the first one there, and the foot lets an empty section take a
// card.
test.each([
  ['a', 'b', 0.8, 'Todo:bac Doing:de Done:'],
  ['a', 'd', 0.2, 'Todo:bc Doing:ade Done:'],
  ['a', 'Doing', 0.5, 'Todo:bc Doing:ade Done:'],
  ['e', 'Done:foot', 0.5, 'Todo:abc Doing:d Done:e'],
])('card %s dragged over %s previews and then saves its place', async (card, over, part, expected) => {
  const { getWrites } = await renderTable();
  await waitFor(() => expect(describeTable()).toBe('Todo:abc Doing:de Done:'));
  pickUp(getTitle(card));
  moveTo(over, part);
  expect(describeTable()).toBe(expected);
  // The preview must not write anything. The single write may follow only when the pointer is
  // released.
  expect(getWrites()).toEqual([]);
  fireEvent.pointerUp(document);
  await waitFor(() => expect(getWrites()).toHaveLength(1));
  expect(describeTable()).toBe(expected);
});

test('a checked card that an automation moves keeps its row until the pointer leaves the table', async () => {
  const { receive, getRecord, sync } = await renderTable({ Done: '', Todo: 'abc' });
  receive('space', 'studio', { showCheckboxForCards: ShowCardCheckboxMode.Everywhere });
  const [first] = await screen.findAllByRole('checkbox');
  fireEvent.click(first as Element, { detail: 1 });
  const card = getRecord('card', 'a') as CardRecord;
  act(() => sync.update({ card: [card.set('sectionId', 'Done')] }));
  expect(describeTable()).toBe('Done: Todo:abc');
  fireEvent.mouseLeave(document.querySelector('.BoardTable__rows') as Element);
  expect(describeTable()).toBe('Done:a Todo:bc');
});

test('a dragged section lands where it was previewed, and a click collapses a section', async () => {
  await renderTable();
  await screen.findByRole('button', { name: 'a' });
  const getHead = (name: string) => {
    const head = screen.getByRole('heading', { name }).parentElement;
    if (!head) throw new Error(`The section ${name} has no title row`);
    return head;
  };
  pickUp(getHead('Todo'));
  moveTo('Done', 0.5);
  // The cards of all sections are hidden while a section is dragged, so the description consists
  // of titles alone. They come back after the release.
  expect(describeTable()).toBe('Doing: Done: Todo:');
  fireEvent.pointerUp(document);
  await waitFor(() => expect(describeTable()).toBe('Doing:de Done: Todo:abc'));

  await userEvent.click(getHead('Doing'), { position: { x: 300, y: 10 } });
  await waitFor(() => expect(describeTable()).toBe('Doing: Done: Todo:abc'));
  // The title still counts the two cards d and e, although their rows are gone.
  expect(getHead('Doing').textContent).toContain('2');
});

test('a clicked card does not open over what the user presses right after it', async () => {
  await renderTable();
  // The card is opened and closed once with real timers, so that the checks below don't depend on
  // work that is done only for the first opening.
  await userEvent.click(await screen.findByRole('button', { name: 'b' }));
  await screen.findByRole('dialog');
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

  // A click opens the card after a delay, and the test has to press elsewhere within that time.
  // Only the timeout functions are replaced, and they are restored even if an expectation fails.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const clickCard = () => fireEvent.click(getTitle('a'), { detail: 1 });
  const wait = () => act(() => vi.advanceTimersByTime(1000));
  clickCard();
  // The press on d comes before the delay has passed and cancels the opening of a. The second
  // click on a has no press after it and opens the card.
  fireEvent.pointerDown(getTitle('d'));
  wait();
  expect(screen.queryByRole('dialog')).toBeNull();
  clickCard();
  wait();
  screen.getByRole('dialog');
});

test('dragging a section keeps a typed title of a new card', async () => {
  await renderTable();
  const getFoot = () => document.querySelector<HTMLElement>('[data-item-id="Todo:foot"]') as HTMLElement;
  await waitFor(() => expect(getFoot()).not.toBeNull());
  await userEvent.click(within(getFoot()).getByRole('button'));
  await userEvent.click(await within(getFoot()).findByRole('textbox'));
  await userEvent.keyboard('Glaze');
  pickUp(screen.getByRole('heading', { name: 'Doing' }));
  expect(describeTable()).toBe('Todo: Doing: Done:');
  // The foot remains during the drag but its text field is gone, so the typed title has to be kept
  // outside the field until it is rendered again.
  expect(within(getFoot()).queryByRole('textbox')).toBeNull();
  fireEvent.pointerUp(document);
  await expect.poll(async () => (await within(getFoot()).findByRole('textbox')).textContent).toBe('Glaze');
});

test('a column is resized with the arrow keys, and by a pointer that is released at once, but not after Escape', async () => {
  const { getRecord } = await renderTable();
  const getHandle = () => screen.getByRole('separator', { name: 'Assignees' });
  const getWidth = () => Number(getHandle().ariaValueNow);
  const before = await waitFor(getWidth);
  const readStoredWidth = () =>
    getRecord('board', 'plan')?.tableViewConfig?.columns.find(
      (column) => 'name' in column && column.name === 'assignees',
    )?.width;

  act(() => getHandle().focus());
  await userEvent.keyboard('{ArrowRight}');
  // One press of the arrow key adds 10 to the width and stores it.
  await waitFor(() => expect(readStoredWidth()).toBe(before + 10));

  const handle = getHandle();
  // The browser doesn't know the pointer of a synthetic event, and the real method throws an error
  // for an unknown pointer id.
  handle.setPointerCapture = () => {};
  // The events share one act, so React need not have rendered the new width before the release.
  // The release has to save the last width all the same: moving from 100 to 125 adds 25 to the
  // earlier 10, hence 35.
  act(() => {
    fireEvent.pointerDown(handle, { clientX: 100, pointerId: 1 });
    fireEvent.pointerMove(handle, { clientX: 125, pointerId: 1, buttons: 1 });
    fireEvent.pointerUp(handle, { clientX: 125, pointerId: 1 });
  });
  await waitFor(() => expect(readStoredWidth()).toBe(before + 35));
  expect(getWidth()).toBe(before + 35);

  fireEvent.pointerDown(handle, { clientX: 100, pointerId: 1 });
  fireEvent.pointerMove(handle, { clientX: 150, pointerId: 1, buttons: 1 });
  // The pointer moved by 50, which adds to the stored 35 and gives 85 as a preview.
  await waitFor(() => expect(getWidth()).toBe(before + 85));
  // Escape ends the resizing and brings back the stored width. The release that follows must not
  // save the preview.
  await userEvent.keyboard('{Escape}');
  fireEvent.pointerUp(handle, { clientX: 150, pointerId: 1 });
  await waitFor(() => expect(getWidth()).toBe(before + 35));
  expect(readStoredWidth()).toBe(before + 35);
});

test('Alt and an arrow key move a column, which is announced', async () => {
  await renderTable();
  const getNames = () => screen.getAllByRole('columnheader').map((header) => header.ariaLabel);
  const names = await waitFor(getNames);
  const index = names.indexOf('Assignees');
  act(() => screen.getByRole('separator', { name: 'Assignees' }).focus());
  await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
  await waitFor(() => expect(getNames().indexOf('Assignees')).toBe(index + 1));
  // The announcement counts from 1. A column that moves from index 2 to index 3 is announced as 4,
  // which is the old index plus 2.
  await screen.findByText(`Assignees: ${index + 2}`);
});

test('the keyboard moves the focus and a card, also into the next section', async () => {
  await renderTable();
  act(() => getTitle('b').focus());
  await userEvent.keyboard('{ArrowDown}');
  await waitFor(() => expect(document.activeElement).toBe(getTitle('c')));
  await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}');
  await waitFor(() => expect(describeTable()).toBe('Todo:ab Doing:cde Done:'));
  await waitFor(() => expect(document.activeElement).toBe(getTitle('c')));
  await screen.findByText('Doing: 1');
});

// When d is deleted, the next card takes the focus. e is the last card of its section, so there
// the focus has to go to the previous one.
test.each([
  ['d', 'e'],
  ['e', 'd'],
])(
  'when the focused card "%s" is deleted, the focus moves to its neighbour "%s"',
  async (card, neighbour) => {
    const { desktop } = await renderTable();
    await waitFor(() => getTitle(card).focus());
    await userEvent.keyboard('{Shift}');
    act(() => desktop.receive({}, { card: [card] }));
    await waitFor(() => expect(document.activeElement).toBe(getTitle(neighbour)));
  },
);

test('a double click renames a card without opening it, and an empty name is not saved', async () => {
  const { getRecord } = await renderTable();
  await userEvent.dblClick(getTitle('a'));
  await userEvent.fill(within(screen.getByRole('table')).getByRole('textbox', { name: 'Title' }), 'Glaze');
  await userEvent.keyboard('{Enter}');
  expect(getRecord('card', 'a')?.name).toBe('Glaze');
  // The button is found by the new name, so this also waits until the title has replaced the text
  // field.
  await waitFor(() => expect(document.activeElement).toBe(getTitle('Glaze')));

  await userEvent.dblClick(getTitle('b'));
  await userEvent.clear(within(screen.getByRole('table')).getByRole('textbox', { name: 'Title' }));
  await userEvent.keyboard('{Enter}');
  expect(getRecord('card', 'b')?.name).toBe('b');
  // Checked after both double clicks, since neither of them may open a card.
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('renders only what is near the viewport, and Tab leaves the cards after one row', async () => {
  await renderTable({ Todo: range(2000).map((i) => `card ${i}`), Done: 'z' });
  await screen.findByRole('button', { name: 'card 0' });
  // Only a small part of the 2000 cards may have a row in the document.
  expect(document.querySelectorAll('.CardTableRow').length).toBeLessThan(60);
  act(() => getTitle('card 0').focus());
  const addTask = () => document.querySelector('[data-item-id="Todo:foot"] button');
  // The number of stops within a row is left open, but 12 presses must be enough to get from the
  // first card to the button below the section. If Tab went through card after card, the loop
  // would run out.
  for (let presses = 0; presses < 12 && document.activeElement !== addTask(); presses++) {
    await userEvent.keyboard('{Tab}');
    // Waiting for a frame gives the table time to render and to settle the focus before the next
    // press.
    await act(() => new Promise(requestAnimationFrame));
  }
  expect(document.activeElement).toBe(addTask());
});

test('Shift+Tab leaves the cards after one row, and Tab returns to it', async () => {
  await renderTable();
  act(() => getTitle('c').focus());
  const pressUntil = async (keys: string, isReached: () => boolean) => {
    for (let presses = 0; presses < 12 && !isReached(); presses++) {
      await userEvent.keyboard(keys);
      await act(() => new Promise(requestAnimationFrame));
    }
  };
  const getRow = () => document.activeElement?.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
  await pressUntil('{Shift>}{Tab}{/Shift}', () => getRow() !== 'c');
  expect(getRow()).toBe('Todo');
  await pressUntil('{Tab}', () => getRow() !== 'Todo');
  expect(document.activeElement).toBe(getTitle('c'));
});

test('a narrow column shows the first of two long tags and counts the other', async () => {
  await renderKanbanBoard(
    { Todo: 'a' },
    {
      board: { webPreferredView: BoardViewType.Table },
      cards: { a: { tags: ['t1', 't2'] } },
      tag: [
        { id: 't1', boardId: 'plan', name: 'Customer relations', position: '1000' },
        { id: 't2', boardId: 'plan', name: 'Public holidays', position: '2000' },
      ],
    },
  );
  const tag = await screen.findByRole('button', { name: 'Customer relations' });
  const cell = tag.closest('.TableCell');
  // The second tag must be counted and not cut off, and the first one has to end within the cell.
  expect(cell?.textContent).toContain('+1');
  expect(tag.getBoundingClientRect().right).toBeLessThan(cell?.getBoundingClientRect().right ?? 0);
});

test('the long name of a column stays within its header', async () => {
  const { receive } = await renderTable();
  const name = 'The person who has to check every order';
  receive('customField', 'check', { boardId: 'plan', type: CustomFieldType.Text, name });
  // With these permissions, the header shows the name in a text field, whose width is compared
  // with that of the header.
  receive('board', 'plan', { boardPermissions: ['edit_board', 'manage_custom_fields'] });
  const header = await screen.findByRole('columnheader', { name });
  const field = await within(header).findByRole('textbox');
  expect(field.getBoundingClientRect().width).toBeLessThan(header.getBoundingClientRect().width);
});

test('a checklist below a card shows new items at once, and a moved item keeps the focus', async () => {
  const { receive } = await renderTable();
  receive('cardChecklist', 'tools', { cardId: 'a', name: 'Tools', position: '8000' });
  await userEvent.click(await screen.findByRole('button', { name: 'Checklist' }));
  const checklist = within(await screen.findByRole('group', { name: 'Tools' }));
  const readItems = () =>
    checklist
      .queryAllByRole('listitem')
      .map((item) => item.querySelector('.CardTableCheckListItem__title')?.textContent);
  await userEvent.click(checklist.getByRole('button', { name: 'Add new checklist item' }));
  // The field stays open after Enter, so the second item can be typed at once. Escape then ends
  // the entry without adding a third item.
  await userEvent.keyboard('saw{Enter}axe{Enter}{Escape}');
  await waitFor(() => expect(readItems()).toEqual(['saw', 'axe']));

  const [, axe] = checklist.getAllByRole('listitem');
  axe?.focus();
  await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
  await waitFor(() => expect(readItems()).toEqual(['axe', 'saw']));
  // Compares the element itself, so the moved item has to keep its element and not be created anew
  // in its new place.
  await waitFor(() => expect(document.activeElement).toBe(axe));
});

test('a card that is being written when another member archives its section is kept', async () => {
  const { desktop } = await renderTable({ Todo: 'ab', Done: 'c' });
  // The last of these buttons belongs to Done, the section that is archived below.
  await userEvent.click((await screen.findAllByRole('button', { name: 'Add Task' })).at(-1) as HTMLElement);
  await expect.poll(() => document.activeElement?.matches('[contenteditable="true"]')).toBe(true);
  await userEvent.keyboard('thin coat');
  act(() => desktop.receive({}, { section: ['Done'], card: ['c'] }));
  // The draft is written although its section and the other card there are gone. It keeps the id
  // of the archived section, so the text is not lost.
  await expect
    .poll(() => desktop.written.at(-1))
    .toMatchObject({ card: [{ name: 'thin coat', sectionId: 'Done' }] });
});

test.each([
  ['its offer', () => screen.findByRole('button', { name: 'Add 3 tasks?' })],
  ['the send button', () => screen.findByRole('button', { name: 'Add' })],
])('pasted lines become a card each with a double click on %s', async (_, findButton) => {
  const { sync } = await renderTable({ Todo: 'a', Done: 'b' });
  await userEvent.click((await screen.findAllByRole('button', { name: 'Add Task' }))[0] as HTMLElement);
  await expect.poll(() => document.activeElement?.matches('[contenteditable="true"]')).toBe(true);
  const clipboardData = new DataTransfer();
  // The empty line and the line break at the end must not become cards, and the spaces around
  // Prime must be dropped. That leaves three names, as in the offer.
  clipboardData.setData('text/plain', 'Sand\r\n\r\n Prime \r\nPaint\r\n');
  const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
  document.activeElement?.dispatchEvent(paste);
  await screen.findByRole('button', { name: 'Add 3 tasks?' });
  await userEvent.dblClick(await findButton());
  await waitFor(() => expect(describeTable()).toBe('Todo:aSandPrimePaint Done:b'));
  // Two cards existed before and three are new. Six or more would mean that the second click had
  // added the lines again.
  expect(sync.read().card.size).toBe(5);
  // The field is ready for the next card, and none has been opened.
  await expect.poll(() => document.activeElement?.matches('.TableViewAddCard [contenteditable]')).toBe(true);
});

test('the arrow keys pass through number cells, which take what is typed', async () => {
  const { receive } = await renderTable();
  receive('customField', 'pieces', { boardId: 'plan', type: CustomFieldType.Number, name: 'Pieces' });
  const findCell = async (card: string) => {
    await waitFor(() => expect(screen.getAllByRole('textbox', { name: 'Pieces' }).length).toBeGreaterThan(1));
    const row = document.querySelector<HTMLElement>(`[data-item-id="${card}"]`) as HTMLElement;
    return within(row).getByRole<HTMLInputElement>('textbox', { name: 'Pieces' });
  };
  // Outside of editing, the focus need not be on the input itself, so any element of the same cell
  // counts.
  const isIn = (cell: HTMLElement) => cell.closest('td')?.contains(document.activeElement);
  const [first, second] = [await findCell('a'), await findCell('b')];
  act(() => first.focus());
  await userEvent.keyboard('12{ArrowDown}');
  await waitFor(() => expect(isIn(second)).toBe(true));
  expect(first.value).toBe('12');
  // Escape ends editing but leaves the focus in the cell. The next digit then starts a new value,
  // so the result is 5 and not 75.
  await userEvent.keyboard('7{Escape}5');
  expect(second.value).toBe('5');
  await userEvent.keyboard('{ArrowUp}34');
  expect(first.value).toBe('34');
  // Enter opens the existing value for editing instead of replacing it, so the 5 is appended to
  // 34.
  await userEvent.keyboard('{Escape}{Enter}5{Escape}');
  expect(first.value).toBe('345');
  await pasteText('11');
  expect(first.value).toBe('11');
  await userEvent.keyboard('{Escape}');
  // On a Cyrillic keyboard, the V key produces another letter, so the key alone doesn't reveal the
  // shortcut for pasting. The code names the physical key, and the focus has to be on the input
  // before the paste arrives.
  const pasteOnCyrillicKeyboard = { key: 'м', code: 'KeyV', ctrlKey: true };
  fireEvent.keyDown(document.activeElement as Element, pasteOnCyrillicKeyboard);
  expect(document.activeElement).toBe(first);
  await userEvent.keyboard('{Enter}{ArrowLeft}');
  expect(isIn(first)).toBe(false);
  expect(document.activeElement).not.toBe(document.body);
});

test('Enter leads from a typed value down the column, also into the next section', async () => {
  const readSaved = await addNumberColumns(await renderTable());
  act(() => document.querySelector<HTMLElement>('[data-item-id="a"] [aria-label="Pieces"]')?.focus());
  for (const [keys, next] of [
    ['12{Enter}', 'b Pieces'],
    ['13{Enter}', 'c Pieces'],
    // The next cell stays empty.
    ['{Enter}', 'd Pieces'],
    ['15{Enter}', 'e Pieces'],
    // In the last row, it only begins and ends editing.
    ['{Enter}{Enter}', 'e Pieces'],
  ] as const) {
    await userEvent.keyboard(keys);
    await expect.poll(describeFocus).toBe(next);
  }
  // c and e are missing because nothing was typed there, so passing a cell or opening it must not
  // save an empty value.
  expect(readSaved()).toEqual(['a 12', 'b 13', 'd 15']);
});

test('Enter also leads from a typed amount to the cell below, which begins with the same currency', async () => {
  const readSaved = await addNumberColumns(await renderTable());
  act(() => document.querySelector<HTMLElement>('[data-item-id="a"] [aria-label="Price"]')?.focus());
  // The sign typed after 11 changes the currency of a to GBP. b is passed without an amount, and c
  // still has to begin with GBP, although nothing was saved in between.
  for (const [keys, next] of [
    ['11£{Enter}', 'b Price'],
    ['{Enter}', 'c Price'],
    ['12{Enter}', 'd Price'],
  ] as const) {
    await userEvent.keyboard(keys);
    await expect.poll(describeFocus).toBe(next);
  }
  expect(readSaved()).toEqual(['a GBP 11', 'c GBP 12']);
});

// The entries keep the order in which they are written, so the second case clicks b first and then
// a above it.
test.each([
  ['down', { a: 11, b: 22 }],
  ['up', { b: 22, a: 11 }],
])('clicking from cell to cell fills a column with amounts, %s the column', async (_, amounts) => {
  const { receive, desktop } = await renderTable();
  receive('customField', 'price', { boardId: 'plan', type: CustomFieldType.Currency, name: 'Price' });
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Price' }).length).toBeGreaterThan(2));
  // Gives null when no input has the focus, which differs from the empty string of an input that
  // is open and has no value yet.
  const readFocusedInput = () => {
    const { activeElement } = document;
    return activeElement instanceof HTMLInputElement ? activeElement.value : null;
  };
  for (const [name, amount] of Object.entries(amounts)) {
    const row = document.querySelector<HTMLElement>(`[data-item-id="${name}"]`) as HTMLElement;
    const cell = within(row).getByRole('button', { name: 'Price' });
    cell.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    const { left, top, height } = cell.getBoundingClientRect();
    // Whatever lies on the cell receives the click.
    const position = { x: left + 20, y: top + height / 2 };
    await userEvent.click(document.body, { position, force: true });
    await expect.poll(readFocusedInput).toBe('');
    await userEvent.keyboard(String(amount));
  }
  // Enter is pressed only for the last cell. The amount before it has to be saved by the click on
  // the next cell.
  await userEvent.keyboard('{Enter}');
  await expect
    .poll(() => desktop.written.flatMap(({ customFieldValue = [] }) => customFieldValue))
    .toMatchObject(
      Object.entries(amounts).map(([cardId, amount]) => ({ cardId, value: { amount, currency: 'USD' } })),
    );
});

/** Describes the cell that has the focus, for example as "a Price". */
function describeFocus(): string {
  const cell = document.activeElement?.closest<HTMLElement>('[data-column]');
  return `${cell?.closest<HTMLElement>('[data-item-id]')?.dataset.itemId} ${cell?.dataset.column}`;
}

/** Adds columns for a price and a number of pieces, and returns the values that are saved. */
async function addNumberColumns({ receive, desktop }: Awaited<ReturnType<typeof renderTable>>) {
  for (const [name, type] of Object.entries({
    Price: CustomFieldType.Currency,
    Pieces: CustomFieldType.Number,
  }))
    receive('customField', name, { boardId: 'plan', type, name });
  await waitFor(() => expect(screen.getAllByRole('textbox', { name: 'Pieces' }).length).toBeGreaterThan(2));
  // Reads all writes so far whenever it is called. The parts of a value follow the id of its card
  // in the order of their properties, which gives "a USD 11" for an amount and "a 12" for a
  // number.
  return () =>
    desktop.written
      .flatMap(({ customFieldValue = [] }) => customFieldValue)
      .map(({ cardId, value }) => [cardId, ...Object.values(value ?? {})].join(' '));
}

test('Tab leads from a typed value to the next cell, and from the end of the row to the start of the next', async () => {
  const readSaved = await addNumberColumns(await renderTable());
  const findPrice = (card: string) =>
    document.querySelector<HTMLElement>(`[data-item-id="${card}"] [aria-label="Price"]`);
  act(() => findPrice('a')?.focus());
  // After Pieces of a, Tab goes on to Price of b and not to its title. Shift+Tab in the last step
  // also has to save what was typed, here 22, before the focus goes back.
  for (const [keys, next] of [
    ['11{Tab}', 'a Pieces'],
    ['12{Tab}', 'b Price'],
    ['21{Tab}', 'b Pieces'],
    ['22{Shift>}{Tab}{/Shift}', 'b Price'],
  ] as const) {
    await userEvent.keyboard(keys);
    await expect.poll(describeFocus).toBe(next);
  }
  expect(readSaved()).toEqual(['a USD 11', 'a 12', 'b USD 21', 'b 22']);

  // The focus is on Price of b, where 21 was saved. The pasted text replaces that value and is not
  // appended to it.
  await pasteText('31');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => readSaved().at(-1)).toBe('b USD 31');

  // A row that is only passed leads out of the cards.
  act(() => findPrice('c')?.focus());
  await userEvent.keyboard('{Tab}{Tab}');
  await expect.poll(() => document.activeElement?.textContent).toBe('Add Task');
});

test('when a filter hides a row because of its new value, the next row is ready for its own', async () => {
  const readSaved = await addNumberColumns(await renderTable());
  await button('Filter').click();
  await button('Custom fields').click();
  await button('Pieces').click();
  // Each poll presses Escape again, so this closes the menus one after the other until none is
  // left.
  const isMenuOpen = async () => {
    await userEvent.keyboard('{Escape}');
    return document.querySelector('.PortalRoot .DropdownMenuList') !== null;
  };
  await expect.poll(isMenuOpen).toBe(false);
  await button('Pieces').click();
  const operator = page.getByRole('combobox', { name: 'Filter' });
  await operator.click();
  await page.getByRole('option', { name: 'Greater than' }).click();
  const number = page.getByRole('dialog').getByRole('textbox');
  await expect.element(number).toHaveFocus();
  await userEvent.keyboard('5');
  await expect.element(number).toHaveValue('5');
  // This filter keeps the cards without a number of pieces, so a row vanishes as soon as a number
  // is saved in it.
  await operator.selectOptions('Empty');
  await button('Apply').click();

  act(() => document.querySelector<HTMLElement>('[data-item-id="a"] [aria-label="Pieces"]')?.focus());
  // The row that was left no longer exists when the next cell is looked for. Tab leads to Pieces
  // of the next row here, whereas without a filter it went from Pieces to Price of the next row.
  for (const [keys, next] of [
    ['1{Enter}', 'b Pieces'],
    ['2{Tab}', 'c Pieces'],
    ['3{Enter}', 'd Pieces'],
  ] as const) {
    await userEvent.keyboard(keys);
    await expect.poll(describeFocus).toBe(next);
  }
  expect(readSaved()).toEqual(['a 1', 'b 2', 'c 3']);
  // a, b and c now have a value and are hidden, while d and e are still empty and remain.
  expect(describeTable()).toBe('Todo: Doing:de Done:');
});

test('the arrow keys pass through sliders without moving them, until Enter is pressed', async () => {
  const { receive } = await renderTable();
  receive('customField', 'glaze', { boardId: 'plan', type: CustomFieldType.Progress, name: 'Glaze' });
  receive('customField', 'shape', { boardId: 'plan', type: CustomFieldType.Rating, name: 'Shape' });
  await waitFor(() => expect(screen.getAllByRole('slider').length).toBeGreaterThan(2));
  const row = document.querySelector<HTMLElement>('[data-item-id="a"]') as HTMLElement;
  const [first, second] = within(row).getAllByRole<HTMLInputElement>('slider') as [
    HTMLInputElement,
    HTMLInputElement,
  ];
  const getValues = () => [first, second].map((slider) => slider.ariaValueText);
  const [emptyFirst, emptySecond] = getValues();
  act(() => getTitle('a').focus());
  // Twelve presses are enough to reach the last column, Shape. They pass Glaze on the way, so an
  // arrow key that moved a slider would show in the values.
  for (let presses = 0; presses < 12; presses++) await userEvent.keyboard('{ArrowRight}');
  expect(second.closest('td')?.contains(document.activeElement)).toBe(true);
  expect(getValues()).toEqual([emptyFirst, emptySecond]);

  // Between the two presses of Enter, the arrow key belongs to the slider and changes Shape. After
  // the second one it moves the focus again, so ArrowLeft leads to Glaze and leaves its value as
  // it was.
  await userEvent.keyboard('3{Enter}{ArrowRight}{Enter}{ArrowLeft}');
  expect(getValues()[0]).toBe(emptyFirst);
  expect(getValues()[1]).not.toBe(emptySecond);
  expect(first.closest('td')?.contains(document.activeElement)).toBe(true);
});

test('the arrow keys pass through dropdown cells, which Enter opens', async () => {
  const { receive, desktop } = await renderTable();
  receive('customField', 'clay', {
    boardId: 'plan',
    type: CustomFieldType.Dropdown,
    name: 'Clay',
    properties: { dropdownOptions: ['Raku', 'Porcelain'].map((name) => ({ id: name, name, color: '' })) },
  });
  receive('customField', 'pieces', { boardId: 'plan', type: CustomFieldType.Number, name: 'Pieces' });
  await waitFor(() => expect(screen.getAllByRole('combobox', { name: 'Clay' }).length).toBeGreaterThan(1));
  // The label may sit on an element inside the cell, so the cell around it is returned for
  // comparison with the focused one.
  const findCell = (card: string, name: string) =>
    document
      .querySelector(`[data-item-id="${card}"]`)
      ?.querySelector(`[aria-label="${name}"]`)
      ?.closest('td');
  const getFocusedCell = () => document.activeElement?.closest('td');
  act(() => findCell('a', 'Clay')?.querySelector('button')?.focus());
  await userEvent.keyboard('{ArrowDown}');
  await waitFor(() => expect(getFocusedCell()).toBe(findCell('b', 'Clay')));
  await userEvent.keyboard('{ArrowRight}');
  expect(getFocusedCell()).toBe(findCell('b', 'Pieces'));
  await userEvent.keyboard('{ArrowLeft}');
  expect(getFocusedCell()).toBe(findCell('b', 'Clay'));
  // Passing through the cells must not have opened a list on the way.
  expect(screen.queryByRole('listbox')).toBeNull();

  await userEvent.keyboard('{Enter}');
  await screen.findByRole('option', { name: 'Porcelain' });
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  // Which option was chosen is left open. What counts is that b got one, the card whose cell was
  // opened with Enter.
  await expect
    .poll(() => desktop.written.at(-1))
    .toMatchObject({ customFieldValue: [{ cardId: 'b', value: { dropdownOption: expect.any(String) } }] });

  await userEvent.click(findCell('a', 'Clay')?.querySelector('button') as Element);
  await userEvent.click(await screen.findByRole('option', { name: 'Raku' }));
  // The list has to be gone before the next press is sent. fireEvent returns false if a listener
  // has prevented the default action, which is how the check below sees that the press was
  // stopped.
  await waitFor(() => expect(screen.queryByRole('listbox')).toBeNull());
  // The second half of a double click on the option must not reach the table below it.
  expect(fireEvent.mouseDown(findCell('b', 'Pieces') as Element, { detail: 2 })).toBe(false);
});

test('the arrow keys also show the cells that are scrolled out of view or under the titles', async () => {
  const { receive } = await renderTable();
  for (const name of ['Pieces', 'Price', 'Glaze', 'Kiln', 'Weight', 'Height'])
    receive('customField', name, { boardId: 'plan', type: CustomFieldType.Number, name });
  await screen.findByRole('columnheader', { name: 'Height' });
  act(() => getTitle('a').focus());
  // A cell counts as hidden if something else lies at one of its ends, measured 2 pixels inside
  // its edges and at half its height. For a point outside the window, elementFromPoint gives null,
  // which no element contains, so a cell that is scrolled away counts as well.
  const isHidden = () => {
    const focused = document.activeElement as Element;
    const { left, top, right, height } = focused.getBoundingClientRect();
    return [left + 2, right - 2].some(
      (x) => !focused.contains(document.elementFromPoint(x, top + height / 2)),
    );
  };
  const visited: string[] = [];
  // The first round goes right up to the last column, and the second goes back from there to the
  // title. Both directions are needed, since on the way back a cell can end up below the fixed
  // titles.
  for (const [key, lastColumn] of [
    ['{ArrowRight}', 'Height'],
    ['{ArrowLeft}', 'title'],
  ] as const) {
    while (visited.at(-1) !== lastColumn) {
      await userEvent.keyboard(key);
      const column = document.activeElement?.closest<HTMLElement>('[data-column]')?.dataset.column ?? '';
      // The button for files consists of an icon beside an invisible input.
      if (column !== 'attachments') expect([column, isHidden()]).toEqual([column, false]);
      visited.push(column);
    }
  }
  // Guards against a walk that skips most of the table: more than eight different columns must
  // have had the focus.
  expect(new Set(visited).size).toBeGreaterThan(8);
});

test('Enter in the name of a section or column leaves the focus there', async () => {
  const { receive } = await renderTable();
  receive('customField', 'pieces', { boardId: 'plan', type: CustomFieldType.Number, name: 'Pieces' });
  receive('board', 'plan', { boardPermissions: ['edit_board', 'manage_custom_fields'] });
  const header = await screen.findByRole('columnheader', { name: 'Pieces' });
  const names = [
    await within(header).findByRole('textbox'),
    within(screen.getByRole('heading', { name: 'Todo' })).getByRole('textbox'),
  ];
  for (const name of names) {
    act(() => name.focus());
    await userEvent.keyboard('s{Enter}');
    // A change of focus that comes with a delay would happen during this wait and so be noticed.
    await waitForAnimations();
    // Enter moves the focus from the text field to the element around it. The Tab that follows
    // must lead onwards, neither back into the field nor out to the body of the page.
    expect(document.activeElement).toBe(name.parentElement);
    await userEvent.keyboard('{Tab}');
    expect([name, name.parentElement, document.body]).not.toContain(document.activeElement);
  }
});

test('a space that is pressed right after a card has opened does not close it', async () => {
  await renderTable();
  await waitFor(() => getTitle('a').focus());
  await userEvent.keyboard('{Enter}');
  const dialog = await screen.findByRole('dialog');
  await waitFor(() => expect(dialog.contains(document.activeElement)).toBe(true));
  // A space presses the button that has the focus, so a focused button could close the card. The
  // focus therefore has to be inside the dialog but on something else.
  expect(document.activeElement?.tagName).not.toBe('BUTTON');
  await userEvent.keyboard(' ');
  await waitForAnimations();
  expect(dialog.isConnected).toBe(true);
});

test('the end of the table can be scrolled out from under an offer in the corner of the window', async () => {
  const { receive } = await renderTable({ Todo: range(30).map((index) => `card ${index}`) });
  const metadata = { onboarding: 'ada', auto_open_calendly: false };
  receive('space', 'studio', { spaceType: WorkspaceTypeT.Work, metadata });
  await screen.findByRole('button', { name: 'Got it' });
  await userEvent.keyboard('{Escape}');
  const offer = await screen.findByRole('complementary', { name: /WhatsApp|team/ });
  const table = document.querySelector('.BoardTable') as Element;
  await expect
    .poll(() => {
      // Scrolls again in every poll, because the height can change while rows are being rendered.
      // Until the row of the last card exists, its bottom edge is undefined, which fails the
      // comparison and leads to another try.
      table.scrollTop = table.scrollHeight;
      return screen.queryByRole('button', { name: 'card 29' })?.getBoundingClientRect().bottom;
    })
    .toBeLessThan(offer.getBoundingClientRect().top);
});
