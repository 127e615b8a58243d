import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { range } from 'es-toolkit';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitForAnimations } from '../../../../../test/pages/renderApplication';
import {
  describeBoard,
  getSection,
  getTestPosition,
  renderKanbanBoard,
} from '../../../../../test/pages/renderKanbanBoard';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { SectionStatus } from '../../../../model/enums/SectionStatus';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import { CardRecord } from '../../../../model/records/CardRecord';
import { waitForPaint } from '../../../kit/utils/afterPaint';

/**
 * Each letter is a card with this letter as its id and its name, and each key is both the id and
 * the name of a section.
 */
const COLUMNS = { Todo: 'abc', Doing: 'de', Done: '' };
const UNCHANGED = 'Todo:abc Doing:de Done:';

const getCard = (name: string) => within(screen.getByRole('main')).getByRole('button', { name });
/**
 * The list itself doesn't scroll. Its parent does, so tests set `scrollTop` there.
 */
const getScroller = (section: string) =>
  within(getSection(section)).getByRole('list').parentElement as HTMLElement;

/**
 * The pointer goes down 2 pixels inside the element and then moves 10 pixels sideways, so that the
 * press counts as a drag and not as a click. The move is sent to the document, where dnd-kit
 * listens once the pointer is down.
 */
function pickUp(element: Element): void {
  const { left, top } = element.getBoundingClientRect();
  fireEvent.pointerDown(element, { clientX: left + 2, clientY: top + 5, isPrimary: true });
  fireEvent.pointerMove(document, { clientX: left + 12, clientY: top + 5 });
}

/** Moves the pointer into a section, `row` card heights below the top of its list. */
function moveTo(section: string, row: number): void {
  // Measured at each call, because a preview may have shifted the list. With tiles of 40 pixels,
  // row 1.7 is 68 pixels below the top, in the lower part of the second card, and -0.5 is 20
  // pixels above the list.
  const { left, top } = within(getSection(section)).getByRole('list').getBoundingClientRect();
  const height = document.querySelector<HTMLElement>('[data-item-id]')?.offsetHeight ?? 0;
  fireEvent.pointerMove(document, { clientX: left + 100, clientY: top + row * height });
}

/** Also waits until clicks work again, which dnd-kit blocks for a moment after a drag. */
async function drop(): Promise<void> {
  fireEvent.pointerUp(document);
  // Clicking a new element outside the board shows whether clicks get through without selecting or
  // opening a card.
  const probe = document.body.appendChild(document.createElement('div'));
  let isClicked = false;
  probe.onclick = () => {
    isClicked = true;
  };
  await waitFor(() => {
    probe.click();
    expect(isClicked).toBe(true);
  });
  probe.remove();
}

async function select(...names: string[]): Promise<void> {
  // The order of the names doesn't matter for a later drag, which arranges the other cards as they
  // are on the board.
  for (const name of names) fireEvent.click(getCard(name), { shiftKey: true });
  await screen.findByText(/selected$/);
}

test('a checked card that an automation moves leaves a gap until the pointer leaves the column', async () => {
  const { receive, getRecord, sync } = await renderKanbanBoard(COLUMNS);
  receive('space', 'studio', { showCheckboxForCards: ShowCardCheckboxMode.Everywhere });
  const getTop = () => getCard('b').getBoundingClientRect().top;
  const before = getTop();
  // A mouse click has a `detail` of 1, whereas one made with the keyboard has 0.
  fireEvent.click(within(getSection('Todo')).getAllByRole('checkbox')[0] as Element, { detail: 1 });
  const card = getRecord('card', 'a') as CardRecord;
  act(() => sync.update({ card: [card.set('sectionId', 'Done')] }));
  expect(describeBoard()).toBe('Todo:bc Doing:de Done:a');
  await waitForAnimations();
  // "b" hasn't moved although "a" above it is gone. Only leaving the list closes the gap, so the
  // next checkbox doesn't slide under a resting pointer.
  expect(getTop()).toBe(before);
  fireEvent.mouseLeave(within(getSection('Todo')).getByRole('list'));
  await waitForAnimations();
  expect(getTop()).toBeLessThan(before);
});

describe('dragging cards', () => {
  test.each([
    ['a', 'Todo', 1.7, 'Todo:bac Doing:de Done:'],
    ['c', 'Todo', -0.5, 'Todo:cab Doing:de Done:'],
    ['a', 'Doing', 0.8, 'Todo:bc Doing:dae Done:'],
    ['a', 'Doing', 2.5, 'Todo:bc Doing:dea Done:'],
    ['b', 'Done', 0, 'Todo:ac Doing:de Done:b'],
    ['a', 'Doing', 7, 'Todo:bc Doing:ade Done:'], // the free area below another section
    ['a', 'Todo', 7, 'Todo:bca Doing:de Done:'],
  ])('%s dragged to %s at row %d previews and then saves %s', async (card, section, row, expected) => {
    // The preview exists only on the screen, so nothing may be written before the drop, and the
    // drop then saves the move with a single write. At row 0.8 of "Doing" the pointer is in the
    // lower part of "d", so "a" lands behind it: "dae".
    const { getWrites } = await renderKanbanBoard(COLUMNS);
    pickUp(getCard(card));
    moveTo(section, row);
    expect(describeBoard()).toBe(expected);
    expect(getWrites()).toEqual([]);
    await drop();
    expect(describeBoard()).toBe(expected);
    expect(getWrites()).toHaveLength(1);
  });

  test('a drop on the sidebar changes nothing', async () => {
    const { getWrites } = await renderKanbanBoard(COLUMNS);
    pickUp(getCard('a'));
    moveTo('Doing', 1);
    // Leaves the board after a preview in "Doing" was shown, so the drop has to discard that
    // preview and not save the last place.
    fireEvent.pointerMove(document, { clientX: 100, clientY: 300 });
    await drop();
    expect(describeBoard()).toBe(UNCHANGED);
    expect(getWrites()).toEqual([]);
  });

  test('selected cards move together, the picked one first. Escape cancels only the drag', async () => {
    await renderKanbanBoard(COLUMNS);
    await select('c', 'e', 'a');
    pickUp(getCard('a'));
    moveTo('Doing', 0);
    // Only the picked card is previewed. The other two, "c" and "e", are hidden until the drop.
    expect(describeBoard()).toBe('Todo:b Doing:ad Done:');
    // Ends the drag while the pointer is still down. The `drop` after it releases the pointer and
    // must not move anything.
    await userEvent.keyboard('{Escape}');
    await drop();
    expect(describeBoard()).toBe(UNCHANGED);

    // `pickUp` measures the card, so it must have slid back to its place first. That the second
    // drag moves three cards again proves that Escape has kept the selection.
    await waitForAnimations();
    pickUp(getCard('a'));
    moveTo('Doing', 0);
    await drop();
    expect(describeBoard()).toBe('Todo:b Doing:aced Done:');
  });

  test('a selected card that has left the board is not pulled back by a drag', async () => {
    const { receive, getRecord } = await renderKanbanBoard(COLUMNS);
    await select('a', 'b');
    // "b" remains selected but now belongs to a section that isn't on this board, so the drag may
    // only take "a" along.
    receive('card', 'b', { sectionId: 'elsewhere' });
    pickUp(getCard('a'));
    moveTo('Done', 0);
    await drop();
    expect(describeBoard()).toBe('Todo:c Doing:de Done:a');
    expect(getRecord('card', 'b')?.sectionId).toBe('elsewhere');
  });

  test("another member's changes appear during the drag, and the drop keeps them", async () => {
    const { receive, getRecord } = await renderKanbanBoard(COLUMNS);
    pickUp(getCard('a'));
    moveTo('Doing', 0.8);
    // The dragged card is renamed and moved elsewhere, the card above the pointer is archived, and
    // a new one arrives at the end. The preview takes over the name and the other cards, but keeps
    // the dragged card in "Doing" behind "e".
    receive('card', 'a', { name: 'A', sectionId: 'Done' });
    receive('card', 'd', { status: CardStatus.ARCHIVED });
    receive('card', 'x', { name: 'x', sectionId: 'Doing', position: '9000' });
    expect(describeBoard()).toBe('Todo:bc Doing:eAx Done:');
    await drop();
    expect(describeBoard()).toBe('Todo:bc Doing:eAx Done:');
    // The drop decides on the section, so "Doing" wins over the received "Done", while the
    // received name survives.
    expect(getRecord('card', 'a')).toMatchObject({ name: 'A', sectionId: 'Doing' });
  });

  test.each([
    ['card', 'a', { status: CardStatus.ARCHIVED }, 'Todo:bc Doing:de Done:'],
    ['section', 'Doing', { status: SectionStatus.ARCHIVED }, 'Todo:abc Done:'],
    ['board', 'plan', { boardPermissions: [] }, UNCHANGED],
  ] as const)(
    'the drop writes nothing after the %s %s has changed to %j',
    async (kind, id, changes, expected) => {
      const { getWrites, receive } = await renderKanbanBoard(COLUMNS);
      pickUp(getCard('a'));
      moveTo('Doing', 0.8);
      // Lets the preview appear first, so that the change hits a drag in progress.
      await waitForPaint();
      receive(kind, id, changes);
      await drop();
      expect(describeBoard()).toBe(expected);
      expect(getWrites()).toEqual([]);
    },
  );
});

// In the second case "a" starts below six other cards and slides to the top when they are removed.
// The column must not treat the room below it as still hidden when new cards arrive.
test.each([
  ['a column that has always been short', ''],
  ['a column whose only card has slid up', 'uvwxyz'],
])('cards that arrive together in %s show at once', async (_, removed) => {
  const { desktop } = await renderKanbanBoard({ Todo: `${removed}a`, Done: '' });
  act(() => desktop.receive({}, { card: [...removed] }));
  await waitForAnimations();
  expect(describeBoard()).toBe('Todo:a Done:');
  const card = [...'bcdef'].map((id, i) => {
    // Continues after the position of "a", which comes behind the removed cards. With six of them,
    // "b" gets index 7, so the new cards are sorted below "a".
    const position = getTestPosition(removed.length + i + 1);
    return CardRecord.create({ id, name: id, sectionId: i < 4 ? 'Todo' : 'Done', position });
  });
  act(() => desktop.receive({ card }));
  // Checked without waiting: all the cards have to be there right after the update, not after a
  // further frame or animation.
  expect(describeBoard()).toBe('Todo:abcde Done:f');
});

describe('the keyboard', () => {
  test('moves the focus, a card and the selection, and the focus follows', async () => {
    await renderKanbanBoard(COLUMNS);
    getCard('a').focus();
    // The first key only moves the focus from "a" to "b". With Alt held down, the arrows then
    // carry "b" into "Doing" and up to its top.
    await userEvent.keyboard('{ArrowDown}{Alt>}{ArrowRight}{ArrowUp}{ArrowUp}{/Alt}');
    expect(describeBoard()).toBe('Todo:ac Doing:bde Done:');
    expect(document.activeElement).toBe(getCard('b'));
    await screen.findAllByText('Doing: 1');

    await select('b', 'a');
    await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}');
    expect(describeBoard()).toBe('Todo:c Doing:dbae Done:');
    await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
    expect(describeBoard()).toBe('Todo:c Doing:de Done:ba');
    expect(document.activeElement).toBe(getCard('b'));
  });

  test('archiving a card focuses the one that takes its place, which a second Enter does not open', async () => {
    await renderKanbanBoard(COLUMNS);
    await userEvent.click(getCard('d'), { button: 'right' });
    await userEvent.click(await screen.findByText('Archive'));
    await waitFor(() => expect(document.activeElement?.textContent).toBe('Yes'));
    // The first Enter confirms. The second follows at once, when the focus may already be on its
    // way to "e", and must not open that card.
    await userEvent.keyboard('{Enter}{Enter}');
    await waitFor(() => expect(document.activeElement).toBe(getCard('e')));
    expect(screen.queryByRole('dialog')).toBeNull();
    expect(describeBoard()).toBe('Todo:abc Doing:e Done:');
  });

  test('moves a section from its menu button', async () => {
    await renderKanbanBoard(COLUMNS);
    const button = within(getSection('Done')).getByRole('button', { name: 'More options' });
    button.focus();
    await userEvent.keyboard('{Alt>}{ArrowLeft}{ArrowLeft}{ArrowLeft}{ArrowRight}{/Alt}');
    expect(describeBoard()).toBe('Todo:abc Done: Doing:de');
    expect(document.activeElement).toBe(button);
  });
});

test.each(['ltr', 'rtl'])(
  'a section dragged by its header in %s lands where it was previewed',
  async (dir) => {
    document.documentElement.dir = dir;
    onTestFinished(() => document.documentElement.removeAttribute('dir'));
    const { receive } = await renderKanbanBoard(COLUMNS);
    // Set again after rendering, so that everything measured from here on is in the tested
    // direction even if the application has set its own at the start.
    document.documentElement.dir = dir;
    const { left } = getSection('Done').getBoundingClientRect();
    pickUp(getSection('Todo').querySelector('header') as Element);
    moveTo('Done', 0);
    // Renaming a section in the middle of the drag must show up without disturbing the preview.
    receive('section', 'Doing', { name: 'Busy' });
    await waitFor(() => expect(getSection('Todo').getBoundingClientRect().left).toBe(left));
    await drop();
    expect(describeBoard()).toBe('Busy:de Done: Todo:abc');
    expect(getSection('Todo').getBoundingClientRect().left).toBe(left);
  },
);

describe('a large board', () => {
  // Twelve sections with a hundred cards each. The names tell the place: "9.80" starts in section
  // S9 with 80 cards above it.
  const LARGE = Object.fromEntries(range(12).map((s) => [`S${s}`, range(100).map((c) => `${s}.${c}`)]));
  const scrollBoard = (left: number) => document.querySelector('.KanbanView')?.scrollTo({ left });
  const isRendered = (name: string) => screen.queryByRole('region', { name }) !== null;
  /** Doesn't use roles, because an open pane hides the board from them. */
  const isInColumn = (name: string, sectionId: string) => {
    const column = document.querySelector(`[data-group-id="${sectionId}"] .ColumnList`);
    const tile = [...(column?.querySelectorAll('[data-item-id]') ?? [])].find(
      (item) => item.querySelector('[data-row-focus]')?.textContent === name,
    );
    // A card that isn't rendered has no rectangle and counts as not visible. The pixel on both
    // sides allows for rounding.
    const [inner, outer] = [tile?.getBoundingClientRect(), column?.getBoundingClientRect()];
    return !!inner && !!outer && inner.top >= outer.top - 1 && inner.bottom <= outer.bottom + 1;
  };
  const getTop = (name: string) => Math.round(getCard(name).getBoundingClientRect().top);

  test('renders only what is near the viewport, and a section keeps its scroll position', async () => {
    const { receive } = await renderKanbanBoard(LARGE);
    // The board has 1200 cards, so this fails as soon as it renders more than a small part of
    // them.
    expect(document.querySelectorAll('[data-item-id]').length).toBeLessThan(120);
    expect(isRendered('S7')).toBe(false);
    const pitch = document.querySelector<HTMLElement>('[data-item-id]')?.offsetHeight ?? 0;
    // Scrolling in steps measures the cards on the way, as the wheel does.
    for (const row of [10, 20, 30]) {
      getScroller('S0').scrollTop = row * pitch;
      await screen.findByText(`0.${row + 5}`);
    }
    // The column still moves while the last cards above are measured.
    let top = Number.NaN;
    // The position counts as settled once it is the same after 100 milliseconds. Otherwise the
    // comparisons below would start from a value that is still changing.
    await waitFor(async () => {
      top = getTop('0.35');
      await new Promise((resolve) => setTimeout(resolve, 100));
      expect(getTop('0.35')).toBe(top);
    });

    // Scrolls far enough to remove S0 from the document. Its scroll position therefore has to be
    // kept outside its elements to be there again on the way back.
    scrollBoard(2500);
    await waitFor(() => expect([isRendered('S0'), isRendered('S10')]).toEqual([false, true]));
    scrollBoard(0);
    await waitFor(() => expect(getTop('0.35')).toBe(top));

    receive('section', 'S0', { position: '1018' });
    expect(getTop('0.35')).toBe(top);
  });

  test('is complete after it has opened in a hidden window, which renders no frames', async () => {
    // The callback is never called, as in a hidden window, so anything that waits for a frame
    // would wait forever.
    const requestFrame = vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(1);
    onTestFinished(() => requestFrame.mockRestore());
    await renderKanbanBoard(LARGE);
    const countCards = () => getScroller('S0').querySelectorAll('[data-item-id]').length;
    const height = document.querySelector<HTMLElement>('[data-item-id]')?.offsetHeight ?? 0;
    // Asks for one card more than fits into the column, so a first render with just a few cards
    // isn't enough.
    await waitFor(() =>
      expect(countCards() * height).toBeGreaterThan(getScroller('S0').clientHeight + height),
    );
    await screen.findByRole('heading', { name: 'S11' });
  });

  test('a drag continues after the section that it started in has scrolled out of view', async () => {
    const { getRecord } = await renderKanbanBoard(LARGE);
    pickUp(getCard('0.1'));
    scrollBoard(2500);
    // Waits until the element that was picked up is really gone, as the drop could otherwise still
    // rely on it.
    await waitFor(() => expect([isRendered('S0'), isRendered('S10')]).toEqual([false, true]));
    moveTo('S10', 0.8);
    await drop();
    expect(getRecord('card', '0.1')).toMatchObject({ sectionId: 'S10', position: '1008' });
  });

  test('the keyboard carries a card into sections that were not rendered', async () => {
    const { getRecord } = await renderKanbanBoard(LARGE);
    act(() => getCard('0.1').focus());
    // S7 isn't rendered at the start, so the sections on the way have to be rendered in time for
    // the card to keep the focus.
    await userEvent.keyboard(`{Alt>}${'{ArrowRight}'.repeat(8)}{/Alt}`);
    expect(getRecord('card', '0.1')?.sectionId).toBe('S8');
    expect(document.activeElement?.textContent).toBe('0.1');
  });

  test('keys without a pause in between reach cards and places that were not rendered', async () => {
    const { getRecord } = await renderKanbanBoard(LARGE);
    // Each key goes to the element that has the focus at that moment. Nothing is awaited between
    // two keys, so the focus has to move on within the event, or the next key would start from the
    // wrong card.
    const press = (key: string, altKey = false) =>
      fireEvent.keyDown(document.activeElement as Element, { key, altKey });
    act(() => getCard('0.0').focus());
    for (const _ of range(40)) press('ArrowDown');
    expect(document.activeElement?.textContent).toBe('0.40');
    for (const _ of range(2)) press('ArrowRight', true);
    expect(document.activeElement?.textContent).toBe('0.40');
    expect(getRecord('card', '0.40')?.sectionId).toBe('S2');
  });

  test('a card added to a long column is scrolled into view completely, also when it grows later', async () => {
    const ids = range(80).map((index) => `card ${index}`);
    // The cards are taller than the column assumes until it has measured them.
    const name = 'A name of several lines. '.repeat(8);
    const cards = Object.fromEntries(ids.map((id) => [id, { name }]));
    await renderKanbanBoard({ Todo: ids }, { cards });
    await userEvent.click(within(getSection('Todo')).getByRole('button', { name: 'Add Task' }));
    await waitFor(() => expect(document.activeElement).toHaveAttribute('contenteditable'));
    await userEvent.keyboard('Sweep{Enter}');
    await waitFor(() => expect(isInColumn('Sweep', 'Todo')).toBe(true));

    // As if the date in its name had been recognised.
    const tile = getCard('Sweep').closest<HTMLElement>('[data-item-id]');
    if (tile) tile.style.paddingBlockEnd = '30px';
    // Checked before the column can react. Without this, the next line could pass although the
    // padding had pushed nothing out of view.
    expect(isInColumn('Sweep', 'Todo')).toBe(false);
    await waitFor(() => expect(isInColumn('Sweep', 'Todo')).toBe(true));
  });

  test('a column stays where the user has scrolled it when a moved card above grows', async () => {
    await renderKanbanBoard({ Todo: range(18).map((index) => `card ${index}`) });
    act(() => getCard('card 3').focus());
    // Moving the card makes it the one that the column has last brought into view, and so the one
    // it could wrongly scroll back to.
    await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
    await waitForAnimations();
    const scroller = getScroller('Todo');
    scroller.scrollTop = 250;
    const tile = getCard('card 3').closest<HTMLElement>('[data-item-id]');
    // The test only makes sense if the card is completely above the visible part.
    expect(tile?.getBoundingClientRect().bottom).toBeLessThan(scroller.getBoundingClientRect().top);
    if (tile) tile.style.paddingBlockEnd = '30px';
    await waitForPaint();
    // Not an exact value, because the column may scroll down by the added height to keep the
    // visible cards in place. A smaller value would mean that it has jumped up towards the card.
    expect(scroller.scrollTop).toBeGreaterThanOrEqual(250);
  });

  test('a card found in the search is scrolled into view behind its pane, and has the focus afterwards', async () => {
    await renderKanbanBoard(LARGE);
    await userEvent.keyboard('{Control>}f{/Control}');
    await userEvent.fill(await screen.findByRole('textbox', { name: 'Search' }), '9.80');
    await userEvent.keyboard('{Enter}');
    await screen.findByRole('dialog');
    // The open pane hides the board from queries by role, hence the selectors. The section must
    // also be scrolled in sideways, so its right edge is compared with the window's.
    await waitFor(() => {
      expect(isInColumn('9.80', 'S9')).toBe(true);
      const column = document.querySelector('[data-group-id="S9"]');
      expect(column?.getBoundingClientRect().right).toBeLessThanOrEqual(window.innerWidth);
    });
    await userEvent.keyboard('{Escape}');
    // `getCard` finds the card by its role again, now that Escape has closed the pane.
    await waitFor(() => expect(document.activeElement).toBe(getCard('9.80')));
  });
});
