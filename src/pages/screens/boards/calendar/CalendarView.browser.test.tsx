/*
 * Runs the calendar and the timeline of a board in a real browser and checks them through what a
 * user sees, the element that has the focus and the records that get written. Each test renders
 * its own board, mostly through renderBoard, and then acts as the user or lets a change arrive
 * from another member. All dates are offsets from the fixed NOW, so expected values such as
 * 2027-05-01 hold on whatever day the tests run. Many tests run once per view, because both views
 * have to behave alike.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import axe from 'axe-core';
import { addDays, lightFormat, set } from 'date-fns';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitForAnimations } from '../../../../../test/pages/renderApplication';
import { getSection, renderKanbanBoard } from '../../../../../test/pages/renderKanbanBoard';
import { BoardViewType } from '../../../../model/enums/BoardViewType';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
// Compiling the views on first use can take longer than a test waits for an element.
import './CalendarView';
import '../kanban/KanbanView';
import '../timeline/TimelineView';

/** "Today" must not turn into yesterday during a test. */
const NOW = new Date(2027, 2, 10, 10);

// Only Date is replaced. Real timeouts keep running, which the retries of waitFor and the
// animations depend on, and the replaced clock moves on with real time from NOW.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

/**
 * The result is a plain local date without a time: getDay(0) is 2027-03-10 and getDay(60) is
 * 2027-05-09, two months further than the calendar shows at first.
 */
const getDay = (offset: number) => lightFormat(addDays(NOW, offset), 'yyyy-MM-dd');
/**
 * The keys are the names that tests put into sections. The card "swapped" starts on March 12 but
 * is due on March 10, so its range runs backwards. A name without an entry, such as "undated",
 * gets no date from here.
 */
const CARDS = {
  now: { dueDate: getDay(0) },
  later: { dueDate: getDay(60) },
  far: { dueDate: '9999-12-31' },
  swapped: { startDate: getDay(2), dueDate: getDay(0) },
};

/**
 * The fields in board are spread last, so they win over the view type.
 */
const renderBoard = (
  webPreferredView: BoardViewType,
  columns: Record<string, string[]>,
  board?: Partial<BoardRecord>,
) => renderKanbanBoard(columns, { board: { webPreferredView, ...board }, cards: CARDS });
/**
 * A string matches the whole accessible name, so "now" doesn't find a card whose name merely
 * contains it.
 */
const findCard = (name: string) => screen.findByRole('button', { name });
/**
 * The views load lazily, so today's element may not exist yet. It is found by its attribute
 * because its accessible name contains a formatted date. In the calendar it is the label button of
 * the day, and a click on it starts a new card.
 */
const findToday = async () => {
  await waitFor(() => expect(document.querySelector('[aria-current="date"]')).not.toBeNull());
  return document.querySelector('[aria-current="date"]') as HTMLElement;
};

test.each([
  ['calendar', BoardViewType.Calendar],
  ['timeline', BoardViewType.Timeline],
])('the %s is accessible, whatever dates its cards have', async (_, viewType) => {
  await renderBoard(viewType, { Todo: ['now', 'far', 'swapped', 'undated'], Empty: [] });
  await findCard('now');
  await findCard('swapped');
  // The list of undated cards is opened so that axe checks it together with the view.
  await userEvent.click(screen.getByRole('button', { name: 'No due date' }));
  // axe measures colour contrast as it is rendered at that moment, so a half-faded panel could be
  // reported wrongly.
  await waitForAnimations();
  const { violations } = await axe.run(screen.getByRole('main'));
  // Comparing rule ids and the HTML of the first element makes a failure show what is wrong and
  // where.
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
});

test('the cards without a due date stay in their panel until it has closed', async () => {
  await renderBoard(BoardViewType.Calendar, { Todo: ['undated'] });
  await userEvent.click(await screen.findByRole('button', { name: 'No due date' }));
  await findCard('undated');
  await waitForAnimations();
  const panel = screen.getByRole('complementary', { name: 'No due date' });
  // fireEvent returns at once, unlike userEvent, so the next line sees the panel while it is still
  // closing. An emptied panel would fail there.
  fireEvent.click(within(panel).getByRole('button', { name: 'Close' }));
  expect(panel.textContent).toContain('undated');
  await waitFor(() => expect(panel.isConnected).toBe(false));
});

// In both cases the card gets a new due date along with its check mark, so without holding the
// order it would leave its list immediately, under the user's pointer.
test.each([
  ['in the panel of those without a due date', {}],
  ['on a day', { dueDate: getDay(0) }],
])('a card checked %s keeps its place until the pointer leaves', async (_, fields) => {
  const names = ['first', 'second', 'third'];
  const { receive, getRecord, sync } = await renderKanbanBoard(
    { Todo: names },
    {
      board: { webPreferredView: BoardViewType.Calendar },
      cards: Object.fromEntries(names.map((name) => [name, fields])),
    },
  );
  receive('space', 'studio', { showCheckboxForCards: ShowCardCheckboxMode.Everywhere });
  await userEvent.click(await screen.findByRole('button', { name: 'No due date' }));
  await findCard('first');
  // The list is looked up through the second card on each call, because that card stays in it
  // while the first one leaves.
  const getList = () => screen.getByText('second').closest('ul') as HTMLElement;
  const readCards = () =>
    [...getList().querySelectorAll('[data-item-id]')].map(({ textContent }) => textContent).join(' ');
  // A click with the pointer has a detail of 1, while one triggered from the keyboard has 0.
  fireEvent.click((await within(getList()).findAllByRole('checkbox'))[0] as Element, { detail: 1 });
  const card = getRecord('card', 'first') as CardRecord;
  // The update sets the due date to March 11, which belongs neither on March 10 nor among the
  // undated cards.
  act(() => sync.update({ card: [card.set('isChecked', true).set('dueDate', getDay(1))] }));
  expect(readCards()).toMatch(/^first.* second.* third/);
  // On a day, the pointer has to leave the whole grid, which carries the handlers that hold the
  // order. The panel lies outside the grid, so there its own list is used.
  fireEvent.mouseLeave(getList().closest('.CalendarView__grid') ?? getList());
  expect(readCards()).toMatch(/^second.* third/);
});

// A card needs a section, so the request for a new card has to survive the detour: after the
// section dialog closes, the title field appears without another click.
test.each([
  ['a click on a day', BoardViewType.Calendar, findToday],
  ['"Create" in the timeline', BoardViewType.Timeline, () => screen.findByRole('button', { name: 'Create' })],
])('on a board without sections, %s first offers to add one', async (_, viewType, findTarget) => {
  const { getWrites } = await renderBoard(viewType, {});
  await userEvent.click(await findTarget());
  await userEvent.click(await screen.findByRole('button', { name: 'Add' }));
  const dialog = await screen.findByRole('dialog');
  await userEvent.type(await within(dialog).findByPlaceholderText('Section name'), 'Ideas{Enter}');
  await userEvent.click(await within(dialog).findByRole('button', { name: 'Close' }));
  const title = await screen.findByPlaceholderText('Add a task name');
  await waitFor(() => expect(document.activeElement).toBe(title));
  // The spaces around the name must not be stored; the write below expects "Buy milk".
  await userEvent.keyboard(' Buy milk {Enter}');
  await findCard('Buy milk');
  // Writes without cards, such as the one for the section, contribute nothing to the list.
  // toMatchObject also compares the length of an array, so exactly one card may have been written.
  expect(getWrites().flatMap(({ card }) => card ?? [])).toMatchObject([
    { name: 'Buy milk', dueDate: getDay(0) },
  ]);
});

test.each([
  ['the calendar', BoardViewType.Calendar, findToday],
  ['the timeline', BoardViewType.Timeline, () => screen.findByRole('button', { name: 'Create' })],
])('%s focuses a new card, or the opener if none is created', async (_, viewType, findOpener) => {
  await renderBoard(viewType, { Todo: ['now', 'swapped'] });
  await findCard('now');
  const opener = await findOpener();
  // The opener is focused explicitly and pressed with Enter, because the test is about where
  // keyboard users end up afterwards.
  const openWithKey = async () => {
    opener.focus();
    await userEvent.keyboard('{Enter}');
    const title = await screen.findByPlaceholderText('Add a task name');
    await waitFor(() => expect(document.activeElement).toBe(title));
  };
  await openWithKey();
  await userEvent.keyboard('{Escape}');
  expect(document.activeElement).toBe(opener);

  await openWithKey();
  // The first Enter creates the card. The second follows immediately, when the focus may already
  // be moving to the new card.
  await userEvent.keyboard('Buy milk{Enter}{Enter}');
  // The second Enter must not open the card.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const card = await findCard('Buy milk');
  await waitFor(() => expect(document.activeElement).toBe(card));
});

test('an open board keeps its view when another member chooses one, and opens in that view the next time', async () => {
  const board = await renderBoard(BoardViewType.Calendar, { Todo: [] });
  await userEvent.click(await findToday());
  await userEvent.type(await screen.findByPlaceholderText('Add a task name'), 'Buy');
  // The change arrives in the middle of a name. Switching the view now would unmount the dialog
  // and lose "Buy", so the rest is typed without looking up the field again.
  board.receive('board', 'plan', { webPreferredView: BoardViewType.Kanban });
  await userEvent.keyboard(' milk{Enter}');
  await findCard('Buy milk');
  expect(document.querySelector('[aria-current="date"]')).not.toBeNull();

  // Leaving the board and opening it again mounts it anew, and only then does the stored Kanban
  // view apply.
  await userEvent.click(screen.getByRole('link', { name: 'All my tasks' }));
  await screen.findByRole('heading', { name: 'All my tasks' });
  board.openLink({ action: 'openboard', boardid: 'plan' });
  await waitFor(() => getSection('Todo'));
});

test('a new card that is being written is kept when another member archives the board', async () => {
  const board = await renderBoard(BoardViewType.Calendar, { Todo: [] });
  await userEvent.click(await findToday());
  await userEvent.type(await screen.findByPlaceholderText('Add a task name'), 'Buy milk');
  await userEvent.type(screen.getByPlaceholderText('Add a note'), 'Two bottles');
  // One update removes both the board and its section while the text exists only in the dialog.
  // The asynchronous act lets the effects that follow from it finish.
  await act(() => board.desktop.receive({}, { board: ['plan'], section: ['Todo'] }));
  // Nobody pressed Enter, so the removal itself has to lead to the write, with the note and the
  // day that was clicked.
  await expect
    .poll(() => board.getWrites().flatMap(({ card }) => card ?? []))
    .toMatchObject([{ name: 'Buy milk', note: 'Two bottles', dueDate: getDay(0) }]);
});

test('a new card goes to a remaining section when another member archives the proposed one', async () => {
  const board = await renderBoard(BoardViewType.Calendar, { Todo: [], Doing: [] });
  await userEvent.click(await findToday());
  await userEvent.type(await screen.findByPlaceholderText('Add a task name'), 'Buy');
  act(() => board.desktop.receive({}, { section: ['Todo'] }));
  // Typing goes on only after the dialog proposes the other section, so that Enter can't come
  // before the switch.
  await screen.findByRole('button', { name: 'Section Doing' });
  await userEvent.keyboard(' milk{Enter}');
  await findCard('Buy milk');
  expect(board.getWrites().flatMap(({ card }) => card ?? [])).toMatchObject([{ sectionId: 'Doing' }]);
});

test.each([
  ['the calendar', BoardViewType.Calendar, findToday],
  ['the timeline', BoardViewType.Timeline, () => screen.findByRole('button', { name: 'Create' })],
])('%s says so when the filter hides a card that was just created', async (_, viewType, findTarget) => {
  await renderBoard(viewType, { Todo: ['now'] });
  // The filter shows only cards of one member. The existing card disappearing proves that it is
  // active before a new card, which has no such member, is created.
  await userEvent.click(
    within(screen.getByRole('group', { name: 'Members' })).getByRole('button', { name: 'Bo' }),
  );
  await waitFor(() => expect(screen.queryByRole('button', { name: 'now' })).toBeNull());
  await userEvent.click(await findTarget());
  await userEvent.type(await screen.findByPlaceholderText('Add a task name'), 'Buy milk{Enter}');
  await screen.findByText('Task was added, reset filters to see it.');
  await userEvent.click(screen.getByRole('button', { name: 'Reset filters' }));
  await findCard('Buy milk');
});

test('a click on the edge of a bar opens its card', async () => {
  await renderBoard(BoardViewType.Timeline, { Todo: ['now'] });
  const bar = (await findCard('now')).closest('[data-bar]');
  // The edge is clicked directly, as a click on the title would open the card without testing the
  // edge.
  await userEvent.click(bar?.querySelector('[data-edge="start"]') as Element);
  await screen.findByRole('dialog', { name: 'now' });
});

test.each([
  ['calendar', BoardViewType.Calendar],
  ['timeline', BoardViewType.Timeline],
])('a viewer can open the cards of the %s but not change them', async (_, viewType) => {
  // Without any board permissions the views are read-only. The test tries the ways to change
  // something, moving with Alt and an arrow key and clicking a day, before it opens the card.
  const { getWrites } = await renderBoard(viewType, { Todo: ['now'] }, { boardPermissions: [] });
  (await findCard('now')).focus();
  await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
  if (viewType === BoardViewType.Calendar) await userEvent.click(await findToday());
  expect(screen.queryByRole('dialog')).toBeNull();
  await userEvent.click(await findCard('now'));
  await screen.findByRole('dialog', { name: 'now' });
  // This comes last, so it also covers opening the card, which must not write anything either.
  expect(getWrites()).toEqual([]);
});

test('clearing a filter leaves the focus in its menu, although the card that was moved last appears', async () => {
  await renderBoard(BoardViewType.Calendar, { Todo: ['now'] });
  const openDateFilter = async () => {
    await userEvent.click(screen.getByRole('button', { name: /^Filter/ }));
    await userEvent.click(await screen.findByText('Date'));
  };
  await openDateFilter();
  await userEvent.click(await screen.findByText('Today'));
  await userEvent.keyboard('{Escape}{Escape}');
  (await findCard('now')).focus();
  // Alt and the left arrow move the card from March 10 to March 9. It no longer matches "Today"
  // and vanishes before it can get the focus back.
  await userEvent.keyboard('{Alt>}{ArrowLeft}{/Alt}');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'now' })).toBeNull());

  await openDateFilter();
  await userEvent.click(await screen.findByText('Clear'));
  const card = await findCard('now');
  await waitForAnimations();
  // When the filter is cleared, the tile is rendered again. A leftover request to focus it after
  // the move would pull the focus out of the menu.
  expect(document.activeElement).not.toBe(card);
});

test('closing the list of all cards of a day returns the focus only to keyboard users', async () => {
  // Nine cards are more than a day of the month has room for here, so the link to the rest
  // appears.
  const busy = Array.from({ length: 9 }, (_, index) => `busy ${index}`);
  const dueToday = Object.fromEntries(busy.map((id) => [id, { dueDate: getDay(0) }]));
  await renderKanbanBoard(
    { Todo: busy },
    { board: { webPreferredView: BoardViewType.Calendar }, cards: dueToday },
  );
  const more = await screen.findByRole('button', { name: /more$/ });
  const openAll = async () => {
    await userEvent.click(more);
    await screen.findByRole('button', { name: 'Collapse' });
    // The focus has to be inside the popover first; otherwise Escape could be pressed before the
    // popover receives keys.
    await waitFor(() => expect(document.activeElement?.closest('[role="dialog"]')).not.toBeNull());
  };
  await openAll();
  await userEvent.click(screen.getByRole('button', { name: 'Collapse' }));
  await waitForAnimations();
  // After a click the focus stays on nothing in particular, so no focus ring shows up on the link.
  // After Escape it goes back to the link.
  expect(document.activeElement).toBe(document.body);
  await openAll();
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(more));
});

test('a card in the week shows at what time it is due', async () => {
  // 9:00 local time is converted to UTC and cut after the minutes. In a zone one hour ahead of UTC
  // this gives 2027-03-10T08:00Z, and the card has to show 9:00 again in any zone.
  const dueDate = `${set(NOW, { hours: 9, minutes: 0 }).toISOString().slice(0, 16)}Z`;
  const board = { webPreferredView: BoardViewType.Calendar };
  await renderKanbanBoard(
    { Todo: ['Call the printer'] },
    { board, cards: { 'Call the printer': { dueDate } } },
  );
  await userEvent.click(await screen.findByRole('combobox', { name: 'Period' }));
  await userEvent.click(await screen.findByRole('option', { name: 'Week' }));
  await screen.findByText(/^9:00/);
});

test('the title of a bar that began long ago starts in the visible area', async () => {
  // The trailing space is trimmed because accessible names are matched without surrounding spaces.
  const name = 'A title that is wider than its bar. '.repeat(20).trim();
  // The bar runs from February 18 to March 13, so its start lies to the left of what the timeline
  // shows at first.
  const cards = { long: { name, startDate: getDay(-20), dueDate: getDay(3) } };
  await renderKanbanBoard({ Todo: ['long'] }, { board: { webPreferredView: BoardViewType.Timeline }, cards });
  const title = await findCard(name);
  const timeline = title.closest('.Timeline') as HTMLElement;
  await waitFor(() => expect(timeline.scrollLeft).toBeGreaterThan(0));
  // Measured from the left edge of the visible area, a title that stayed at the start of its bar
  // would give a negative number.
  const distance = () => title.getBoundingClientRect().left - timeline.getBoundingClientRect().left;
  await waitFor(() => expect(distance()).toBeGreaterThan(0));
  expect(distance()).toBeLessThan(20);
});

test.each([
  ['calendar', BoardViewType.Calendar],
  ['timeline', BoardViewType.Timeline],
])('the %s focuses a card that was found in the search after its pane has closed', async (_, viewType) => {
  // The card "later" is due on May 9, so the view has to move there before its tile can be
  // focused. Focusing "now" first shows that the focus doesn't simply return to where it was.
  await renderBoard(viewType, { Todo: ['now', 'later'] });
  const now = await findCard('now');
  act(() => now.focus());
  await userEvent.keyboard('{Control>}f{/Control}');
  await userEvent.fill(await screen.findByRole('textbox', { name: 'Search' }), 'later');
  await userEvent.keyboard('{Enter}');
  await screen.findByRole('dialog');
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'later' })));
});

test('the calendar stays in its period when an open card gets a date in another one', async () => {
  const { receive } = await renderBoard(BoardViewType.Calendar, { Todo: ['now', 'swapped'] });
  await userEvent.click(await findCard('now'));
  await screen.findByRole('dialog');
  receive('card', 'now', { dueDate: getDay(60) });
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await waitForAnimations();
  expect(screen.queryByRole('button', { name: 'now' })).toBeNull();
  // The card "swapped" is due on March 10, so its presence proves that the calendar still shows
  // March and that "now" is gone only because of its new date.
  expect(screen.queryByRole('button', { name: 'swapped' })).not.toBeNull();
});

test.each([
  ['calendar', BoardViewType.Calendar],
  ['timeline', BoardViewType.Timeline],
])('Alt+N adds a card to the %s', async (_, viewType) => {
  const { getWrites } = await renderBoard(viewType, { Todo: ['now'] });
  await findCard('now');
  // No day is chosen here, so both views have to fall back to today.
  await userEvent.keyboard('{Alt>}n{/Alt}');
  const title = await screen.findByPlaceholderText('Add a task name');
  await waitFor(() => expect(document.activeElement).toBe(title));
  await userEvent.keyboard('Buy milk{Enter}');
  await findCard('Buy milk');
  expect(getWrites().flatMap(({ card }) => card ?? [])).toMatchObject([
    { name: 'Buy milk', dueDate: getDay(0) },
  ]);
});

test('in another month, Alt+N adds a card there', async () => {
  const { getWrites } = await renderBoard(BoardViewType.Calendar, { Todo: ['now'] });
  await findCard('now');
  // The string has two characters, so the loop clicks twice, from March to May.
  for (const _ of 'ab') await userEvent.click(screen.getByRole('button', { name: 'Forward' }));
  await userEvent.keyboard('{Alt>}n{/Alt}');
  await userEvent.type(await screen.findByPlaceholderText('Add a task name'), 'Buy milk{Enter}');
  await findCard('Buy milk');
  // Today is outside the shown period, so the card gets the first day of May instead of March 10.
  expect(getWrites().flatMap(({ card }) => card ?? [])).toMatchObject([{ dueDate: '2027-05-01' }]);
});
