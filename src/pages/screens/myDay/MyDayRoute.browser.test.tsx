/*
 * Drives the My Day screen of the whole application in a browser, with a simulated desktop side
 * and mocked service responses. openMyDay turns a short notation such as "a* b✓" into records and
 * renders the application from them; readDay turns the rendered rows back into the same notation,
 * so that a test can state the day before and after an action as two strings. Where the stored
 * result matters too, tests look at the records through read(). The clock starts at the same noon
 * in every test, because the greeting, due dates and the end of a day depend on it.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import axe from 'axe-core';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TestRecords } from '../../../../test/pages/createStoreWrapper';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { CardRecord } from '../../../model/records/CardRecord';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import type { MyDaySuggestion } from '../../data/myDay/myDayRequests';

const { VELMO_TASK, VELMO_CARD, EXTERNAL_CARD } = MyDayReferencedObjectType;
/**
 * Months count from zero, so this is 10 March 2027 in local time, and the next constant is 11
 * March.
 */
const NOON = new Date(2027, 2, 10, 12).getTime();
const TOMORROW_AT_TEN = new Date(2027, 2, 11, 10).getTime();

beforeEach(async () => {
  // Only Date is faked, and it goes on ticking from noon. Real timers keep running, which polling,
  // animations and delayed reactions of the screen depend on.
  vi.useFakeTimers({ toFake: ['Date'], now: NOON, shouldAdvanceTime: true });
  await page.viewport(1280, 800);
});
// Also undoes a time that a test has set itself, so it can't leak into the next one.
afterEach(() => void vi.useRealTimers());

/** The response of the date service, which knows only one phrase. */
function findDates(text: string) {
  const phrase = 'tomorrow at 10';
  // The match is exact. In "Call tomorrow at 10" the phrase starts at 5 and ends at 19; with the
  // last character cut off, indexOf gives -1 and the response holds no date.
  const start = text.indexOf(phrase);
  const time = { type: 'value', value: new Date(TOMORROW_AT_TEN).toISOString(), grain: 'hour' };
  const found = { ...time, start, end: start + phrase.length, values: [time] };
  return { entities: { 'wit$datetime:datetime': start < 0 ? [] : [found] } };
}

/**
 * The name equals the id "Ticket" that the day notation uses, so rows and suggestions can be found
 * by the same word.
 */
const OUTSIDE = {
  provider: 'jira',
  externalId: '7',
  objectUrl: 'javascript:alert(1)',
  name: 'Ticket',
  note: '',
};

interface Options {
  /** Titles of tasks, or "Card" or "Ticket". "*" marks a pinned entry and "✓" a checked one. */
  day?: string;
  /**
   * Replaces whole default tables, except for tasks, which are added to the generated ones. A test
   * that passes its own myDayEntry therefore overrides the entries made from `day`.
   */
  records?: TestRecords;
  boardPermissions?: string[];
  showCheckboxForCards?: ShowCardCheckboxMode;
  /**
   * The responses are functions, so that a test can delay them, let them fail or change them
   * between two requests.
   */
  getSuggestions?: () => Promise<MyDaySuggestion[]>;
  getExternalSuggestions?: () => Promise<MyDaySuggestion[]>;
  getCalendarAccounts?: () => Promise<object[]>;
}

/**
 * The id alone decides the type: "Card" and "Ticket" are special, and any other id is a task. The
 * entries of a day are built with this function too, which keeps both in step.
 */
function suggest(id: string, ...shortcuts: string[]): MyDaySuggestion {
  const referencedObjectType = { Card: VELMO_CARD, Ticket: EXTERNAL_CARD }[id] ?? VELMO_TASK;
  const objectInfo = id === 'Ticket' ? OUTSIDE : undefined;
  return { referencedObjectId: id, referencedObjectType, objectInfo, cause: '', shortcuts };
}

async function openMyDay({
  day = '',
  records,
  boardPermissions = ['edit_board'],
  showCheckboxForCards = ShowCardCheckboxMode.Everywhere,
  getSuggestions = async () => [],
  getExternalSuggestions = async () => [],
  getCalendarAccounts = async () => [],
}: Options = {}) {
  // An empty string splits into one empty mark, which the filter drops, so the default is a day
  // without entries.
  const marks = day.split(' ').filter(Boolean);
  const myDayEntry = marks.map((mark, index): Partial<MyDayEntryRecord> => {
    // The mark is cut off to get the id, so "a*" refers to task "a" through the entry "entry-a".
    // Positions count up in hexadecimal from "4000", "4001" and so on, which keeps the entries in
    // the order of the notation.
    const { referencedObjectId, referencedObjectType, objectInfo } = suggest(mark.replace(/[*✓]/, ''));
    return {
      id: `entry-${referencedObjectId}`,
      referencedObjectId,
      referencedObjectType,
      objectInfo,
      date: NOON,
      position: (0x4000 + index).toString(16),
      ...(mark.endsWith('*') && { visibilityStatus: MyDayEntryVisibilityStatus.PINNED }),
      ...(mark.endsWith('✓') && { status: MyDayEntryStatus.CHECKED }),
    };
  });
  // Tasks a to d and x to z exist in every test, even when they aren't on the day, so that they
  // can be suggested or added later. The set prevents a second record for those that are on it.
  const titles = new Set([...'abcdxyz', ...myDayEntry.map((entry) => entry.referencedObjectId ?? '')]);
  // "Card" and "Ticket" must not become tasks: the card has its own record below, and the external
  // card lives in its entry's object info.
  const tasks = [...titles].filter((id) => suggest(id).referencedObjectType === VELMO_TASK);
  const started = await renderApplication(
    {
      category: [{ id: 'home', name: 'Home', isDefault: true }],
      user: [{ id: 'ada', currentUserSpaces: ['team'] }],
      space: [{ id: 'team', name: 'Team', currentUserBoards: { kiln: true }, showCheckboxForCards }],
      board: [{ id: 'kiln', name: 'Kiln', spaceId: 'team', boardPermissions }],
      section: [{ id: 'open', name: 'Open', boardId: 'kiln', position: '8000' }],
      card: [{ id: 'Card', name: 'Card', sectionId: 'open', tags: ['red', 'blue'] }],
      tag: ['red', 'blue'].map((id) => ({ id, name: id, boardId: 'kiln' })),
      myDayEntry,
      ...records,
      task: [...tasks.map((id) => ({ id, title: id, categoryId: 'home' })), ...(records?.task ?? [])],
    } as TestRecords,
    (desktop) => {
      desktop.signIn({ webConfig: UserSettingsRecord.create({}) });
      // vi.mocked changes nothing but the type, so fetch must already be a mock when this callback
      // runs. A response function that rejects makes fetch itself reject, as it does when the
      // network is down.
      vi.mocked(fetch).mockImplementation(async (url) => {
        const { pathname, searchParams } = new URL(url instanceof Request ? url.url : url);
        if (pathname === SERVICE_PATHS.myDaySuggestions) return Response.json(await getSuggestions());
        if (pathname === SERVICE_PATHS.myDayExternalSuggestions)
          return Response.json(await getExternalSuggestions());
        if (pathname === SERVICE_PATHS.calendarProviders) return Response.json(await getCalendarAccounts());
        // Requests with a `q` parameter are answered as date detection, and any remaining one gets
        // an empty list.
        const text = searchParams.get('q');
        return Response.json(text === null ? [] : findDates(text));
      });
    },
  );
  await screen.findByRole('heading', { name: 'Good Afternoon, Ada' });
  // Reads the store at the time of the call; a snapshot taken here would miss what the test does
  // afterwards.
  return { ...started, read: () => started.sync.read() };
}

/**
 * The cast hides that a title without a row gives null. The drag test relies on that null to fall
 * back to an area of the side bar.
 */
const getRow = (title: string) => document.getElementById(`myday-entry-${title}`) as HTMLElement;
const getSideBar = () => screen.getByRole('complementary', { name: 'Suggestions' });
const click = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
const check = (title: string) => userEvent.click(within(getRow(title)).getByRole('checkbox'));

/**
 * Lists the rows that are in the document, from top to bottom. A checked row gets "✓" even if it
 * is pinned as well, and a row without a title, such as one that asks a question, is read as "?".
 */
function readDay(): string {
  const rows = [...document.querySelectorAll('.MyDayEntries .MyDayEntry')];
  const marks = rows.map((row) => {
    const title = row.querySelector('.MyDayEntry__title')?.textContent ?? '?';
    if (row.querySelector('[aria-checked="true"]')) return `${title}✓`;
    return row.querySelector('[aria-label="Unpin"]') ? `${title}*` : title;
  });
  return marks.join(' ');
}

/**
 * Shortcuts come with their counts and are read in document order together with the titles, as in
 * "Due today 1, x, y".
 */
function readSuggestions(): string {
  const rows = getSideBar().querySelectorAll('.MyDaySuggestion--isShortcut, .MyDaySuggestion__title');
  return [...rows].map((row) => row.textContent).join(', ');
}

/**
 * Both helpers retry until the text matches. Tests call readDay or readSuggestions directly where
 * they have to prove that nothing has moved yet.
 */
const expectDay = (expected: string) => expect.poll(readDay).toBe(expected);
const expectSuggestions = (expected: string) => expect.poll(readSuggestions).toBe(expected);

/**
 * Performs a drag from centre to centre with pointer events. Once the pointer is down, the moves
 * go to the body, from where they bubble to the listeners on the document.
 */
async function drag(source: Element, target: Element): Promise<void> {
  const [from, to] = [source, target].map((element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    // dnd-kit's pointer sensor ignores pointers that are not primary, and synthetic events are not
    // primary by default.
    return { clientX: x + width / 2, clientY: y + height / 2, isPrimary: true };
  });
  fireEvent.pointerDown(source, from);
  // A first move of 10 pixels gets the drag going before the pointer jumps to the target. Each
  // move has its own act, so React has rendered the result of one before the next arrives.
  for (const point of [{ ...from, clientY: (from?.clientY ?? 0) + 10 }, to]) {
    await act(async () => void fireEvent.pointerMove(document.body, point));
  }
  await act(async () => void fireEvent.pointerUp(document.body));
  // dnd-kit swallows all clicks for a moment after a drag, which would include the next test's first click.
  await expect
    .poll(() => {
      // Every attempt uses a new element and a new mock, so the count is 0 while clicks are
      // swallowed and 1 as soon as one gets through.
      const probe = document.body.appendChild(document.createElement('span'));
      const onClick = vi.fn();
      probe.addEventListener('click', onClick);
      probe.click();
      probe.remove();
      return onClick.mock.calls.length;
    })
    .toBe(1);
}

test('the screen has no accessibility violations', async () => {
  await openMyDay({
    day: 'a* Card Ticket b✓',
    getSuggestions: async () => [suggest('x', 'due_today'), suggest('y')],
  });
  // The suggestions and animations have to be finished before the check, or it would judge a
  // half-filled or half-faded screen.
  await expectSuggestions('Due today 1, x, y');
  await waitForAnimations();
  const { violations } = await axe.run(screen.getByRole('main'));
  // Reduced to the rule and the first offending element, which keeps the message of a failure
  // readable.
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
  // The address of the external card is not a web address.
  expect(within(getRow('Ticket')).queryByRole('link')).toBeNull();
});

test('entries of archived or missing tasks, duplicates and those of an ended day are neither shown nor counted', async () => {
  // All entries share one position, so the expected order comes from their state: pinned first,
  // then plain, then checked.
  const entry = (id: string, referencedObjectId: string, more = {}) => ({
    id,
    referencedObjectId,
    date: NOON,
    position: '8000',
    ...more,
  });
  // One minute before midnight on the day before. The pinned entry "1" survives the change of day,
  // while the plain entry "4" does not.
  const yesterday = { date: new Date(2027, 2, 9, 23, 59).getTime() };
  const { read } = await openMyDay({
    records: {
      task: [{ id: 'done', title: 'done', categoryId: 'home', status: TaskStatus.DONE }],
      myDayEntry: [
        entry('1', 'a', { ...yesterday, visibilityStatus: MyDayEntryVisibilityStatus.PINNED }),
        entry('2', 'b'),
        entry('3', 'b'),
        entry('4', 'c', yesterday),
        entry('5', 'done'),
        entry('6', 'missing'),
        entry('7', 'd', { status: MyDayEntryStatus.CHECKED }),
      ],
    },
  });
  await expectDay('a* b d✓');
  // The two counted entries are "a" and "b". The checked "d" is shown but not counted, and the
  // second entry for "b" adds nothing.
  await expect.element(page.getByRole('link', { name: /^My Day/ })).toHaveTextContent(/^My Day2$/);
  // The end of the day is written to the entry itself, not just applied when the list is drawn.
  expect(read().myDayEntry.get('4')?.visibilityStatus).toBe(MyDayEntryVisibilityStatus.AUTO_DISMISSED);
});

// Each case names the dragged row, the target and the day that results from "a* b c d x✓". A drop
// beyond the border of a group ends at that border: "d" on "a" lands right behind "a", and "b" on
// "x" right before "x". A drop on the side bar removes the entry.
test.each([
  ['d', 'b', 'a* d b c x✓'],
  ['d', 'a', 'a* d b c x✓'], // never above a pinned entry
  ['b', 'x', 'a* c d b x✓'], // never below a checked one
  ['a', 'c', 'a* b c d x✓'], // pinned entries can't be dragged
  ['c', 'Suggestions', 'a* b d x✓'],
  ['c', 'Tap to learn about My day', 'a* b d x✓'], // this film lies on the side bar
])('dragging %s to %s results in %s', async (title, target, expected) => {
  await openMyDay({ day: 'a* b c d x✓' });
  await drag(getRow(title), getRow(target) ?? (await screen.findByRole('complementary', { name: target })));
  await expectDay(expected);
});

test('the day can be arranged by keyboard alone, and the focus stays in the list', async () => {
  const { read } = await openMyDay({ day: 'a* b c d' });
  const expectFocus = (name: string) =>
    expect.element(page.getByRole('button', { name, exact: true })).toHaveFocus();
  screen.getByRole('button', { name: 'a' }).focus();

  // End focuses "d", which is two places below "b". The third step up has no effect, because it
  // would pass the pinned "a".
  await userEvent.keyboard('{End}{Alt>}{ArrowUp}{ArrowUp}{ArrowUp}{/Alt}');
  await expectDay('a* d b c');
  await expectFocus('d');
  // Moving down puts "d" behind "b" again; the button two tabs further pins it, which brings it up
  // next to "a".
  await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}{Tab}{Tab}{Enter}');
  await expectDay('a* d* b c');
  // This reaches "b" and the button that removes it. The focused row disappears, so the focus has
  // to pass to its successor "c".
  await userEvent.keyboard('{ArrowDown}{Tab}{Tab}{Tab}{Tab}{Enter}');
  await expectDay('a* d* c');
  await expectFocus('c');
  // Home goes to "a", whose checkbox comes before its title in the tab order. Ticking it moves the
  // row to the end, and the focus has to travel with it.
  await userEvent.keyboard('{Home}{Shift>}{Tab}{/Shift} ');
  await expectDay('d* c a✓');
  await waitFor(() => expect(getRow('a').contains(document.activeElement)).toBe(true));
  expect(read().task.get('a')?.status).toBe(TaskStatus.CHECKED);
});

test('a focused task is described by its list, due time and labels, as soon as the arrow keys reach it', async () => {
  const alert = TaskAlertRecord.create({ type: TaskAlertType.OFFSET });
  // One hour before the fixed noon, hence both "Overdue" and "11:00AM" in the description.
  const late = { dueDate: NOON - 3_600_000, alert, labels: ['garden'] };
  await openMyDay({
    records: {
      label: [{ id: 'garden', name: 'garden' }],
      task: [{ id: 'weeds', title: 'weeds', categoryId: 'home', ...late }],
      myDayEntry: [
        { id: 'entry-a', referencedObjectId: 'a', date: NOON, position: '3000' },
        { id: 'entry-weeds', referencedObjectId: 'weeds', date: NOON, position: '4000' },
      ],
    },
  });
  screen.getByRole('button', { name: 'a' }).focus();
  // The assertion that follows does not poll, so the description has to be complete by the time
  // the key press is handled.
  await userEvent.keyboard('{ArrowDown}');
  // The details also appear on the screen after a while, which must not be waited for.
  expect(screen.getByRole('button', { name: 'weeds' })).toHaveAccessibleDescription(
    /Home.*Overdue.*11:00AM.*garden/,
  );
});

test('a row shows its details under the pointer, and neither its buttons nor the rows below move', async () => {
  await openMyDay({ day: 'a Card b' });
  const row = getRow('Card');
  // The row below is measured relative to the hovered row, so a shift of the whole list would not
  // count as a movement.
  const readPositions = () => [
    within(row).getByRole('button', { name: 'Pin' }).getBoundingClientRect().left,
    getRow('b').getBoundingClientRect().top - row.getBoundingClientRect().top,
  ];
  const positions = readPositions();
  await userEvent.hover(row);
  // The tag's name is part of the details, so finding it proves that they are open before the
  // positions are compared.
  await within(row).findByText('red');
  await waitForAnimations();
  expect(readPositions()).toEqual(positions);
});

test('a long day renders only the rows in view, and End reaches the last one', async () => {
  await openMyDay({ day: Array.from({ length: 500 }, (_, index) => `t${index}`).join(' ') });
  // readDay sees only rendered rows, so fewer than 30 of the 500 entries may be in the document.
  expect(readDay().split(' ').length).toBeLessThan(30);
  screen.getByRole('button', { name: 't0' }).focus();
  // The last row does not exist in the document yet: it has to be scrolled to and rendered before
  // it can take the focus.
  await userEvent.keyboard('{End}');
  await expect.element(page.getByRole('button', { name: 't499' })).toHaveFocus();
  await expect.element(page.getByText('t495')).toBeInViewport();
});

test('entries that are ticked one after another keep their places until the pointer leaves', async () => {
  const { read } = await openMyDay({ day: 'a* b c d x' });
  // No time passes in between, in which the list could settle.
  const tick = (index: number) => {
    const checkboxes = document.querySelectorAll('.MyDayEntries [role="checkbox"]');
    fireEvent.click(checkboxes[index] as Element, { detail: 1 });
  };
  for (const index of [0, 1, 2]) tick(index);
  expect(readDay()).toBe('a✓ b✓ c✓ d x');
  expect(['a', 'b', 'c', 'd'].map((id) => read().task.get(id)?.status)).toEqual([
    TaskStatus.CHECKED,
    TaskStatus.CHECKED,
    TaskStatus.CHECKED,
    TaskStatus.UNCHECKED,
  ]);
  // Unticking the first two gives "a" its pin back and leaves "c" as the only checked entry, still
  // in the third place.
  for (const index of [0, 1]) tick(index);
  expect(readDay()).toBe('a* b c✓ d x');
  // Leaving the list lets it settle, and "c" now moves behind the unchecked entries.
  fireEvent.mouseLeave(document.querySelector('.MyDayEntries') as Element);
  await expectDay('a* b d x c✓');
});

test('checking a task with open sub-tasks requires confirmation', async () => {
  const { read } = await openMyDay({
    day: 'a b',
    records: { task: [{ id: 'sub', title: 'sub', categoryId: 'home', parentGlobalTaskId: 'a' }] },
  });
  await check('a');
  await click('Cancel');
  // The dialog has to be gone before the second attempt; otherwise its buttons could be found
  // twice.
  await expect.poll(() => screen.queryByText('Yes')).toBeNull();
  expect(readDay()).toBe('a b');
  await check('a');
  await click('Yes');
  await expectDay('b a✓');
  expect(read().task.get('a')?.status).toBe(TaskStatus.CHECKED);
});

test("a task's pane opens from its row, and its button removes the task from the day", async () => {
  await openMyDay({ day: 'a b' });
  await userEvent.click(getRow('a'));
  await page.getByRole('dialog').getByRole('button', { name: 'Remove from My Day' }).click();
  await expectDay('b');
  // The pane of a task stays open after the removal, so the same place now offers to add the task,
  // and "a" returns to the top.
  await page.getByRole('dialog').getByRole('button', { name: 'Add to My Day' }).click();
  await expectDay('a b');
});

test('checking a repeating task in its pane completes today and advances the task once', async () => {
  // Due at one o'clock today, an hour after the fixed noon, and repeated daily.
  const dueDate = NOON + 3_600_000;
  const alert = TaskAlertRecord.create({
    type: TaskAlertType.OFFSET,
    repeatEndType: TaskAlertRepeatEndType.REPEAT_END_NEVER,
    repeatStartsOn: dueDate,
  });
  const repeating = { alert, dueDate, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY };
  const { read } = await openMyDay({
    day: 'b',
    records: {
      task: [{ id: 'walk', title: 'walk', categoryId: 'home', ...repeating }],
      myDayEntry: [
        { id: 'entry-walk', referencedObjectId: 'walk', date: NOON, position: '3000' },
        { id: 'entry-b', referencedObjectId: 'b', date: NOON, position: '4000' },
      ],
    },
  });
  await userEvent.click(getRow('walk'));
  await click('Mark as complete');
  await expectDay('b walk✓');
  // Only today's entry is checked. The task itself is open again and due exactly 24 hours later;
  // completing it twice would have moved it by 48.
  expect(read().task.get('walk')).toMatchObject({
    status: TaskStatus.UNCHECKED,
    dueDate: dueDate + 24 * 3_600_000,
  });
});

test('the task screens add one task or a selection to the day', async () => {
  await openMyDay({ day: 'b' });
  // Leaves My Day for a screen that lists the tasks; Alt+1 further down returns to the day.
  await userEvent.keyboard('{Alt>}3{/Alt}');
  const getTask = (name: string) => page.getByRole('button', { name, exact: true });
  await getTask('a').click({ button: 'right' });
  await page.getByText('Add to My Day').click();
  // Starts a selection, so the clicks that follow collect "b", "c" and "d" instead of opening
  // their panes.
  await userEvent.keyboard('{Alt>}b{/Alt}');
  for (const name of 'bcd') await getTask(name).click();
  await click('Add to my day');
  await expect.element(page.getByRole('button', { name: 'Remove from my day', exact: true })).toBeVisible();
  await userEvent.keyboard('{Alt>}1{/Alt}');
  // "a" was added above "b" first, and the selection then went on top. "b" was already planned, so
  // it neither moves nor appears twice.
  await expectDay('c d a b');
});

test("a card's menu moves it to another section and opens its pane", async () => {
  // This table replaces the default one, so the section the card starts in has to be listed again.
  const section = [
    { id: 'open', name: 'Open', boardId: 'kiln', position: '8000' },
    { id: 'fired', name: 'Fired', boardId: 'kiln', position: '9000' },
  ];
  await openMyDay({ day: 'Card', records: { section } });
  await userEvent.click(getRow('Card'), { button: 'right' });
  for (const name of ['Section', 'Fired']) await click(name);
  // The new section is recognised by the row's breadcrumb link, whose name is made up of space,
  // board and section.
  await screen.findByRole('link', { name: 'Team > Kiln > Fired' });
  await userEvent.click(getRow('Card'));
  await expect.element(page.getByRole('dialog').getByRole('textbox').first()).toHaveValue('Card');
});

test('the pane of an external card closes when the card is removed from the day', async () => {
  await openMyDay({ day: 'Ticket a' });
  await userEvent.click(getRow('Ticket'));
  await page.getByRole('dialog').getByRole('button', { name: 'Remove from My Day' }).click();
  await expectDay('a');
  // Unlike a task's pane, this one does not stay open to offer adding the card again.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test("a card's time tracker is shown only under the pointer", async () => {
  await openMyDay({ day: 'Card a', boardPermissions: ['track_time'] });
  await userEvent.hover(getRow('Card'));
  const tracker = await within(getRow('Card')).findByRole('button', { name: 'Start tracking' });
  // The tracker stays in the document and is merely faded out, so opacity has to count as
  // invisibility here.
  const isVisible = () => tracker.checkVisibility({ opacityProperty: true });
  expect(isVisible()).toBe(true);
  await userEvent.hover(getRow('a'));
  await waitFor(() => expect(isVisible()).toBe(false));
});

test('files held over a row open its task, unless they leave first', async () => {
  await openMyDay({ day: 'a b' });
  // Carries a real file, so that the row can tell this drag from one of text or links.
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File([''], 'plan.txt'));
  const send = (type: string, title: string) =>
    fireEvent(getRow(title), new DragEvent(type, { dataTransfer, bubbles: true, cancelable: true }));
  // The timer of "b" would end last, and so decide which task is open.
  send('dragenter', 'a');
  send('dragenter', 'b');
  send('dragleave', 'b');
  // The pane of "a" opens although "b" was entered later, because leaving "b" cancels its timer.
  await expect.element(page.getByRole('dialog').getByRole('textbox').first()).toHaveValue('a');
});

test('a card that a colleague has completed says so, and stays until the user checks it', async () => {
  // The card is complete, but its entry in the day is not checked; these are two separate states.
  const card = { id: 'Card', name: 'Card', sectionId: 'open', isChecked: true };
  await openMyDay({ day: 'Card a', records: { card: [card] } as TestRecords });
  const open = () => within(getRow('Card')).getByRole('button', { name: 'Card' });
  expect(open()).toHaveAccessibleDescription(/Completed/);
  await check('Card');
  // The entry moves to the end without a question, since the card is already complete on its
  // board.
  await expectDay('a Card✓');
  expect(open()).not.toHaveAccessibleDescription(/Completed/);
});

describe('a checked card', () => {
  test.each([
    ['Yes', true],
    ['No', false],
  ])('keeps its place until the question is answered with %s', async (answer, isChecked) => {
    const { read } = await openMyDay({ day: 'Card a' });
    await check('Card');
    await screen.findByRole('group', { name: /Also mark as complete on ?Kiln board/ });
    // The question takes the place of the title, which reads as "?". The entry is already checked
    // but has not moved behind "a".
    expect(readDay()).toBe('?✓ a');
    await click(answer);
    await expectDay('a Card✓');
    // Either answer leaves the entry checked in the day; "Yes" alone also completes the card on
    // its board.
    expect(read().card.get('Card')?.isChecked).toBe(isChecked);
  });

  test('asks without moving the row below, even in a narrow window', async () => {
    // The smaller window forces the question to wrap, which is when it could push the next row
    // down.
    await page.viewport(1024, 660);
    await openMyDay({ day: 'Card a' });
    const getTop = (title: string) => getRow(title).getBoundingClientRect().top;
    const distance = getTop('a') - getTop('Card');
    await check('Card');
    const question = await screen.findByRole('group', { name: /Also mark as complete/ });
    // The question really needs several lines.
    expect(question.querySelector('.MyDayFollowUp__question')?.clientHeight).toBeGreaterThan(20);
    // Measured from the entry that contains the question, so the result is comparable with the
    // distance before.
    const top = question.closest('.MyDayEntry')?.getBoundingClientRect().top;
    expect(getTop('a') - Number(top)).toBe(distance);
  });

  // Without the permission to edit the board, or with checkboxes turned off in the space, the
  // entry is checked at once and the card itself remains open.
  test.each<Options>([{ boardPermissions: [] }, { showCheckboxForCards: ShowCardCheckboxMode.Never }])(
    'asks nothing with %j',
    async (options) => {
      const { read } = await openMyDay({ ...options, day: 'Card a' });
      await check('Card');
      await expectDay('a Card✓');
      expect(read().card.get('Card')?.isChecked).toBe(false);
    },
  );

  test('of an external service keeps its place until the countdown ends', async () => {
    await openMyDay({ day: 'Ticket a' });
    await check('Ticket');
    await screen.findByRole('button', { name: 'Update on Jira' });
    expect(readDay()).toBe('? a');
    // The countdown is an animation somewhere within the row. Finishing it triggers the end of the
    // countdown without waiting for it.
    for (const animation of getRow('Ticket').getAnimations({ subtree: true })) animation.finish();
    await expectDay('a Ticket✓');
  });
});

test('calendar accounts that could not be read are read again once the service is back', async () => {
  let isDown = true;
  const { desktop } = await openMyDay({
    getCalendarAccounts: async () => {
      // fetch rejects with a TypeError when the network fails, so the screen meets the same kind
      // of error here.
      if (isDown) throw new TypeError('offline');
      return [];
    },
  });
  await screen.findByText('There was an error in processing this calendar');
  isDown = false;
  // Going offline first makes the second event a real change to online, which is what starts the
  // new attempt.
  for (const isOnline of [false, true]) {
    const type = 'connectivity-change';
    const event = { type, isOnline, isSyncing: false, lastUpdate: 1 };
    await act(async () => desktop.broadcast(DesktopIpcAction.SYNC_EVENT, { fromId: 'main', type, event }));
  }
  await screen.findByText('Join video meetings with one tap');
});

describe('suggestions', () => {
  test('leave out what is planned or checked, and a shortcut adds its whole group', async () => {
    await openMyDay({
      day: 'a*',
      records: { task: [{ id: 'old', title: 'old', categoryId: 'home', status: TaskStatus.CHECKED }] },
      // "a" is already planned and "old" is checked, so the group "Due today" counts just "x" and
      // "Card".
      getSuggestions: async () =>
        ['a', 'old', 'x', 'Card']
          .map((id) => suggest(id, 'due_today'))
          .concat(suggest('y', 'from_yesterday')),
    });
    await expectSuggestions('From yesterday 1, Due today 2, x, Card, y');
    // The second click of a double click must not add the group again: "x" and "Card" appear once
    // each, and the emptied shortcut disappears.
    await userEvent.dblClick(within(getSideBar()).getByRole('button', { name: /^Due today/ }));
    await expectDay('a* x Card');
    await expectSuggestions('From yesterday 1, y');

    // A drop on the side bar leaves the suggestion where it was. Dropped on the calendar, it joins
    // the day right below the pinned entry.
    await drag(within(getSideBar()).getByText('y'), getSideBar());
    expect(readDay()).toBe('a* x Card');
    const events = document.querySelector('.MyDayCalendar') as Element;
    await drag(within(getSideBar()).getByText('y'), events);
    await expectDay('a* y x Card');
  });

  test('of external services that come late wait for the refresh button', async () => {
    // The promise's executor runs at once and replaces this placeholder, so the test can decide
    // when the external services answer.
    let respond = (_: MyDaySuggestion[]) => {};
    const late = new Promise<MyDaySuggestion[]>((resolve) => {
      respond = resolve;
    });
    await openMyDay({
      getSuggestions: async () => [suggest('x')],
      getExternalSuggestions: () => late,
    });
    await expectSuggestions('x');
    respond([suggest('Ticket')]);
    await screen.findByRole('button', { name: 'Refresh your feed' });
    // The late suggestion is announced by the button, but the list does not change under the
    // user's eyes until it is pressed.
    expect(readSuggestions()).toBe('x');
    await click('Refresh your feed');
    await expectSuggestions('x, Ticket');
  });

  test('follow what colleagues change while they are shown', async () => {
    const getSuggestions = vi.fn(async () => [suggest('x'), suggest('Card')]);
    // Only the first request gets this shorter list. If "Card" appears later, the suggestions must
    // have been requested again.
    const { desktop, sync } = await openMyDay({
      getSuggestions: getSuggestions.mockResolvedValueOnce([suggest('x')]),
    });
    await expectSuggestions('x');
    // A colleague's change is simulated by sending the whole card with a new due date, as an
    // update from the desktop side.
    const card = CardRecord.create({ ...sync.read().card.get('Card'), dueDate: '2024-05-01' });
    act(() => desktop.receive({ card: [card] }));
    await expectSuggestions('x, Card');
  });

  test('can be fetched again after a failure, and the filter field works without them', async () => {
    // Only the first request fails; later ones succeed.
    const getSuggestions = vi.fn(async () => [suggest('x')]).mockRejectedValueOnce(new TypeError('offline'));
    await openMyDay({
      getSuggestions,
      records: { task: [{ id: 'n', title: 'Crème brûlée', categoryId: 'home' }] },
    });
    await screen.findByRole('button', { name: 'Refresh your feed' });
    const filter = page.getByRole('textbox', { name: 'Filter' });
    // The task is found without its accents and capital, and it comes from the user's own tasks,
    // as no suggestions have been loaded.
    await filter.fill('creme');
    await expectSuggestions('Crème brûlée');
    await filter.fill('qqq');
    await screen.findByText('No matching suggestions found');
    // A single space counts as no filter, so the fetched suggestion "x" is shown although its
    // title contains none.
    await filter.fill(' ');
    await click('Refresh your feed');
    await expectSuggestions('x');
  });

  test("are fetched again once the user has excluded a card's tags, and again after the filters are reset", async () => {
    const getSuggestions = vi.fn(async () => [suggest('Card')]);
    const { desktop } = await openMyDay({ getSuggestions });
    await expectSuggestions('Card');
    // Queued after the first request, so it answers the one that follows saving the filter. Later
    // requests get "Card" again.
    getSuggestions.mockResolvedValueOnce([suggest('x')]);
    await userEvent.hover(within(getSideBar()).getByText('Card'));
    for (const name of [
      'More options',
      "Don't suggest tasks like this",
      'Don’t suggest with these tags',
      'red',
      'Save',
    ])
      await click(name);
    await expectSuggestions('x');
    // The card has the tags red and blue, and clicking "red" takes it out of the choice, which
    // leaves blue to be stored.
    expect(desktop.userDetails?.myDaySuggestionFilters).toEqual({ tag: ['blue'] });

    await userEvent.click(document.querySelector('.AppSidebarProfile') as Element);
    for (const name of ['My Day', 'Reset filter suggestions', 'Yes']) await click(name);
    await expectSuggestions('Card');
    expect(desktop.userDetails?.myDaySuggestionFilters).toEqual({});
  });
});

test('a reset time that has passed since an entry was added ends its day', async () => {
  const { desktop } = await openMyDay({ day: 'a* b' });
  // The entries date from noon and it is now 14:00, so a reset at 13:30 lies between the two and
  // ends their day. The pinned "a" stays.
  vi.setSystemTime(new Date(2027, 2, 10, 14));
  await userEvent.click(document.querySelector('.AppSidebarProfile') as Element);
  for (const name of ['My Day', 'Reset Time']) await click(name);
  // The label alone may match more than the field, so the locator is narrowed down to the
  // combobox.
  await page.getByLabelText('Reset Time', { exact: true }).and(page.getByRole('combobox')).fill('1:30pm');
  await userEvent.keyboard('{Enter}');
  await expectDay('a*');
  expect(desktop.userDetails?.myDayConfig).toEqual({ myDayResetHourOfDay: '1330' });
});

describe('the add bar', () => {
  // Ends with the one phrase the simulated date service knows.
  const TITLE = 'Call tomorrow at 10';

  async function openBar(): Promise<void> {
    await click('Add Task');
    // Typing goes to whatever has the focus, so the first letters would be lost if the test did
    // not wait here.
    await expect.element(page.getByRole('textbox', { name: 'Enter task title' })).toHaveFocus();
  }

  async function type(text: string): Promise<void> {
    await openBar();
    await userEvent.keyboard(text);
  }

  // Each case gives what happens between typing and Enter, and whether the task should end up with
  // a reminder. Clicking the highlighted words rejects the date, but they stay in the title.
  test.each([
    ['Enter comes before the date is detected', async () => {}, true],
    ['the date is detected first', () => screen.findByRole('mark'), true],
    ['the date is rejected', () => page.getByRole('mark').click(), false],
  ])('keeps the date words in the title when %s', async (_, beforeEnter, hasReminder) => {
    const { read } = await openMyDay({ day: 'a* b' });
    await type(TITLE);
    await beforeEnter();
    await userEvent.keyboard('{Enter}');
    await expectDay(`a* ${TITLE} b`);
    const getTask = () => [...read().task.values()].find(({ title }) => title === TITLE);
    // When Enter comes first, the task exists before its date is known and receives it afterwards,
    // hence the polling.
    await expect.poll(() => getTask()?.dueDate === TOMORROW_AT_TEN).toBe(hasReminder);
    expect(!!getTask()?.alert).toBe(hasReminder);
  });

  test('adds a card to the chosen board, and the next item to the default list again', async () => {
    const { read } = await openMyDay();
    // The last character is held back, so the phrase is incomplete and no date is found yet.
    await type(TITLE.slice(0, -1));
    // The second click closes the menu.
    await click('List');
    await click('List');
    // Arrives in the title only if closing the menu has given the focus back to the text field. It
    // also completes the date.
    await userEvent.keyboard(TITLE.slice(-1));
    await click('List');
    // While the menu is open, letters find the board there instead of continuing the title.
    await userEvent.keyboard('ki{Enter}');
    // The first Enter adds the card, and the bar stays open for "Milk". As new items go on top,
    // "Milk" ends up above the card.
    await userEvent.keyboard('{Enter}Milk{Enter}');
    await expectDay(`Milk ${TITLE}`);
    // Cut down to the minute, as in "2027-03-11T10:00" for a clock on UTC, so the check does not
    // depend on how seconds are written.
    const dueDate = new Date(TOMORROW_AT_TEN).toISOString().slice(0, 16);
    await expect
      .poll(() => [...read().card.values()].at(-1))
      .toMatchObject({ name: TITLE, sectionId: 'open', dueDate: expect.stringContaining(dueDate) });
    // The board was chosen for one item only; the next one goes to the default list.
    expect([...read().task.values()].at(-1)).toMatchObject({ title: 'Milk', categoryId: 'home' });
  });

  // The literal types are needed for `kind` to select a table of the store. Both cases offer the
  // button for three items, but the cards are submitted with the ordinary one.
  test.each([
    ['tasks', 'Home', 'task', 'Add 3 tasks?'],
    ['cards', 'Kiln', 'card', 'Add task'],
  ] as const)('keeps the order and dates of pasted lines as %s', async (_, destination, kind, submit) => {
    const { read } = await openMyDay({ day: 'a' });
    await openBar();
    await click('List');
    await click(destination);
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', `Saw\n${TITLE}\nPaint`);
    // A constructed event carries its own data, so the test does not depend on the system
    // clipboard or its permissions.
    const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
    document.activeElement?.dispatchEvent(paste);
    await expect.element(page.getByRole('button', { name: 'Add 3 tasks?' })).toBeVisible();
    await click(submit);
    await expectDay(`Saw ${TITLE} Paint a`);
    // The store's maps are not ordered by position, so the records are sorted the way a list or
    // section would show them.
    const added = [...read()[kind].values()].sort((a, b) =>
      Positioning2.comparePositions(a.position, b.position),
    );
    const names = added.map((record) => ('title' in record ? record.title : record.name));
    // The tasks every test starts with are filtered out, which leaves the pasted lines in their
    // order.
    expect(names.filter((name) => ['Saw', TITLE, 'Paint'].includes(name))).toEqual(['Saw', TITLE, 'Paint']);
    // Tasks store the due date as a number and cards as text, so the expected value depends on the
    // kind.
    const cardDueDate = cardRecordDueDateToString({ date: TOMORROW_AT_TEN, hasTime: true });
    const getDueDates = () => [...read()[kind].values()].map(({ dueDate }) => dueDate);
    await expect.poll(getDueDates).toContain(kind === 'task' ? TOMORROW_AT_TEN : cardDueDate);
  });
});
