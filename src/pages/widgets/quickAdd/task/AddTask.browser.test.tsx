/*
 * Runs the quick-add bar for tasks in a browser page and follows key presses and pastes through to
 * the task records in the sync store. `openBar` mocks the date service, fills the store, renders
 * `View` and clicks the trigger, while `openLoadedBar` also waits for the lazily loaded editor.
 * Tests then type, steer the service through its `gate`, and compare the stored tasks with
 * `expectTasks`. A check that a date was not applied is only meaningful once the response is in,
 * which tests can see in `service.completed`.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { holdModule } from '../../../../../test/pages/holdModule';
import { TASK_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { LabelRecord } from '../../../../model/records/LabelRecord';
import { UserSettingsRecord } from '../../../../model/records/UserSettingsRecord';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { AddTask, taskFieldModule } from './AddTask';
import { useQuickAdd } from './useQuickAdd';
import { useQuickAddLines } from './useQuickAddLines';

/**
 * Months count from zero, so this is 10 March at 10:00 local time. "at 5pm" therefore still lies
 * ahead on the same day.
 */
const NOW = new Date(2027, 2, 10, 10);
const tomorrowAt = (hours: number) => new Date(2027, 2, 11, hours).getTime();
/**
 * The mock searches for these keys as substrings, so a text can match more than one. "Dentist
 * tomorrow 5pm" yields both "tomorrow 5pm" at 8 to 20 and "tomorrow" at 8 to 16, and the tests
 * expect the longer one to win.
 */
const PHRASES = {
  'tomorrow 5pm': tomorrowAt(17),
  tomorrow: tomorrowAt(9),
  'at 5pm': new Date(2027, 2, 10, 17).getTime(),
};
const LONG_WAIT = { timeout: 90_000 };

// Added once when the module is evaluated, before any test renders. `cleanup` only unmounts
// rendered trees, so the tag stays for all tests.
document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

// Only `Date` is faked. Real timers must keep running, because `waitFor`, the polls and the mock's
// own `setTimeout` depend on them, and the faked clock moves on with real time from `NOW`.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
// Components are unmounted first, while `fetch` is still mocked. Restoring the mocks last lets the
// next test spy on the original `fetch` again.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Mocks the date service with a few known phrases, which are no dates in a text with "every". Responses wait for `gate`,
 * so a test can delay them.
 */
function mockDateService() {
  // The mock reads `gate` anew for each request, so a test that replaces it delays later requests
  // only. The initial promise is already resolved and holds nothing back.
  const service = { gate: Promise.resolve(), completed: [] as string[] };
  vi.spyOn(window, 'fetch').mockImplementation(async (url) => {
    const query = new URL(String(url)).searchParams.get('q');
    if (query === null) return Response.json({});
    await service.gate;
    // Each phrase gives at most one item, for its first occurrence, with `end` exclusive. A text
    // without a known phrase gives an empty list, which is a valid response without a date.
    const items = Object.entries(PHRASES).flatMap(([words, time]) => {
      const start = query.indexOf(words);
      const value = new Date(time).toISOString();
      return start < 0 || query.includes('every')
        ? []
        : {
            start,
            end: start + words.length,
            type: 'value',
            value,
            values: [{ type: 'value', grain: 'hour' }],
          };
    });
    // Recorded in a later task, after the page has processed the response.
    setTimeout(() => service.completed.push(query));
    const body = { entities: { 'wit$datetime:datetime': items } };
    // The own `json` property hides the method of `Response`, whose real body is empty. Code that
    // read the body in another way, such as with `text()`, would not see the items.
    return Object.assign(new Response(), { json: async () => body });
  });
  return service;
}

/**
 * `columnDay` is for `View` alone and becomes the due date of pasted lines. The other props go to
 * `AddTask`.
 */
type BarProps = Partial<ComponentProps<typeof AddTask>> & { columnDay?: number | undefined };

/**
 * The props are spread last, so a test can replace a default such as `onAddMultiline`. By default
 * the real hooks write to the store, and pasted lines go to the list "personal".
 */
function View({ columnDay, ...props }: BarProps) {
  const add = useQuickAdd();
  const addLines = useQuickAddLines('allmytasks');
  return (
    <div style={{ paddingBlockStart: 400 }}>
      <AddTask
        showToolbarWhenFocused
        onAdd={(input) => add(input, {})}
        onAddMultiline={({ lines }) => addLines(lines, { categoryId: 'personal', dueDate: columnDay })}
        {...props}
      />
    </div>
  );
}

/**
 * Both labels match "#ho" regardless of case, and both lists have fixed IDs, so that tests can
 * tell which suggestion was accepted.
 */
async function openBar(props?: BarProps) {
  const service = mockDateService();
  const { wrapper, sync, desktop } = await createStoreWrapper({
    category: [
      { id: 'personal', name: 'Personal', position: '7000', isDefault: true },
      { id: 'house', name: 'Household', position: '8000' },
    ],
    label: [
      { id: 'hobby', name: 'Hobby', color: '#ff3d56' },
      { id: 'home', name: 'home', color: '#2fc14a' },
    ],
  });
  // Signs in with the default settings, in which date detection is on.
  desktop.signIn();
  render(<View {...props} />, { wrapper });
  await userEvent.click(screen.getByRole('button', { name: 'Add Task' }));
  // Compares all tasks in the map's order. Arrays must have equal lengths, so an unexpected extra
  // task fails too. It retries until the first match, which means a state that is already true
  // before a late response passes at once.
  const expectTasks = (tasks: object[]) =>
    waitFor(() => expect([...sync.read().task.values()]).toMatchObject(tasks), LONG_WAIT);
  return { service, sync, desktop, expectTasks };
}

/**
 * The placeholder and the loaded editor share this role and name, so the query has to run again
 * each time instead of keeping an element.
 */
const getField = () => screen.getByRole('textbox', { name: 'Add Task' });
/**
 * With `exact`, a string must be the whole name. A button that also shows a value, as in
 * "Reminder: …", needs a regular expression.
 */
const click = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
/** The words are marked one after the other, while they are being typed. */
const waitForMark = (words: string) => expect.poll(() => screen.queryByRole('mark')?.textContent).toBe(words);
/**
 * Passes at once when nothing is marked yet, so wait for the mark before using this.
 */
const waitForNoMark = () => expect.element(page.getByRole('mark')).not.toBeInTheDocument();

/**
 * A dispatched paste event inserts nothing by itself, so whatever appears comes from the editor's
 * own handler. It must bubble to reach a listener on an ancestor.
 */
function paste(text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  getField().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

/**
 * The promise's executor runs synchronously and replaces the empty `open` with `resolve` before
 * the object is returned. Opening the gate a second time has no effect.
 */
function createGate() {
  const gate = { open() {} };
  return Object.assign(gate, {
    opened: new Promise<void>((resolve) => Object.assign(gate, { open: resolve })),
  });
}

// The module is held before the bar opens, so all of the first keys reach the textarea. In the
// replay, the Enter after "#hom" must accept "home" and the next one submit. "Bre" has to stay in
// the field for "ad" to complete it.
test('text and Enter typed while the editor is loading are replayed into the editor', async () => {
  const finishLoading = holdModule(taskFieldModule);
  const { expectTasks } = await openBar();
  await userEvent.keyboard('Milk{Enter}Dentist #hom{Enter}{Enter}Bre');
  expect(getField().tagName).toBe('TEXTAREA');

  finishLoading();
  await waitFor(() => expect(getField().isContentEditable).toBe(true), LONG_WAIT);
  await userEvent.keyboard('ad{Enter}');
  await expectTasks([
    { title: 'Milk', labels: [] },
    { title: 'Dentist', labels: ['home'] },
    { title: 'Bread', labels: [] },
  ]);
});

test('Escape closes the bar while the editor is loading, unless something has been typed', async () => {
  const finishLoading = holdModule(taskFieldModule);
  const { expectTasks } = await openBar();
  await userEvent.keyboard('{Escape}');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Add Task' }));
  // The trigger has the focus here, so the first Enter opens the bar again. The Escape after
  // "Milk" must not discard the task that is waiting to be replayed.
  await userEvent.keyboard('{Enter}Milk{Enter}{Escape}');
  finishLoading();
  await expectTasks([{ title: 'Milk' }]);
});

/**
 * Without this wait, keys would go to the placeholder and test the replay instead of the editor.
 */
async function openLoadedBar(props?: BarProps) {
  const bar = await openBar(props);
  await waitFor(() => expect(getField().isContentEditable).toBe(true), LONG_WAIT);
  return bar;
}

// Waiting for the mark ensures that the date is applied on Enter and not afterwards. "/HOU" finds
// "Household" in spite of its case, and Tab accepts it like Enter. "Salt" shows that date, label
// and list all start afresh, with 0 as the due date of a task without one.
test('a typed date, label and list are removed from the title and applied to that task only', async () => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Call the dentist tomorrow 5pm');
  await waitForMark('tomorrow 5pm');
  await userEvent.keyboard(' #ho{ArrowDown}{ArrowDown}{Enter}/HOU{Tab}{Enter}Salt{Enter}');

  await expectTasks([
    {
      title: 'Call the dentist',
      categoryId: 'house',
      labels: ['home'],
      dueDate: PHRASES['tomorrow 5pm'],
      alert: { type: 'OFFSET', offset: 0 },
    },
    { title: 'Salt', categoryId: 'personal', labels: [], dueDate: 0, alert: null },
  ]);
});

// "#HOME" matches both labels, and the first Enter must take the complete match "home". "#homew"
// then leaves only "Hómework", and the last Enter submits the task.
test('a label that is typed in full is suggested before longer ones, and accents can be left out', async () => {
  const { desktop, expectTasks } = await openLoadedBar();
  act(() => desktop.receive({ label: [LabelRecord.create({ id: 'homework', name: 'Hómework' })] }));
  await userEvent.keyboard('Call Ada #HOME{Enter}#homew{Enter}{Enter}');
  await expectTasks([{ title: 'Call Ada', labels: ['home', 'homework'] }]);
});

test('screen readers hear the selected suggestion, and which task was added', async () => {
  await openBar();
  await userEvent.keyboard('Knit tomorrow');
  await waitForMark('tomorrow');
  await userEvent.keyboard(' #ho');
  // The focus stays in the field, so the selected option is known only by the ID in this
  // attribute. While no popover is open the lookup gives undefined, and the poll tries again.
  const getActive = () =>
    document.getElementById(getField().getAttribute('aria-activedescendant') ?? '')?.textContent;
  await expect.poll(getActive).toBe('Hobby');
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(getActive).toBe('home');
  expect(screen.getByRole('option', { selected: true }).textContent).toBe('home');
  await userEvent.keyboard('{Enter}{Enter}');
  await screen.findByText('Added: Knit');
});

// "tomorrow" is already marked when the gate closes, so Enter removes just that word and leaves
// "Dentist 5pm". The complete phrase is applied once the responses arrive. "Milk" and "Eggs" are
// added with no date known at all and keep their words until then.
test('a task added before detection responds gets its date later, unless it was edited meanwhile', async () => {
  const { service, sync, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Dentist tomorrow');
  await waitForMark('tomorrow');
  const responses = createGate();
  service.gate = responses.opened;
  await userEvent.keyboard(' 5pm{Enter}Milk tomorrow{Enter}Eggs tomorrow{Enter}Salt');
  await expectTasks([{ title: 'Dentist 5pm' }, { title: 'Milk tomorrow' }, { title: 'Eggs tomorrow' }]);
  // The last task in the map is the newest, here "Eggs tomorrow". Changing its title in the store
  // stands for an edit by the user, which the late date must not overwrite.
  const eggs = [...sync.read().task.values()].slice(-1);
  sync.update({ task: eggs.map((task) => task.set('title', 'Six eggs')) });

  responses.open();
  // Without this wait, the missing alert of "Six eggs" could just mean that its response had not
  // arrived.
  await waitFor(() => expect(service.completed).toContain('Eggs tomorrow'), LONG_WAIT);
  await userEvent.keyboard('{Enter}');
  await expectTasks([
    { title: 'Dentist', dueDate: PHRASES['tomorrow 5pm'] },
    { title: 'Milk', dueDate: PHRASES.tomorrow },
    { title: 'Six eggs', alert: null },
    { title: 'Salt', alert: null },
  ]);
});

// Deleting only the date's words keeps the reminder, so clearing the whole text needs its own
// handling. Otherwise "Pencils" would inherit the date of "Dinner tomorrow".
test.each([
  ['deleted', '{Control>}a{/Control}{Delete}Pencils'],
  ['replaced', '{Control>}a{/Control}Pencils'],
])('a task that is %s as a whole leaves no reminder to the next text', async (_, keys) => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Dinner tomorrow');
  await waitForMark('tomorrow');
  await userEvent.keyboard(`${keys}{Enter}`);
  await expectTasks([{ title: 'Pencils', alert: null }]);
});

// "Yoga" is submitted after the response for its full text, so the reminder is gone before Enter.
// "Run" is submitted at once, so its response can arrive when the task already exists, and
// "tomorrow" must then be back in the title.
test('a date that the rest of the text turns into a repetition stays in the title', async () => {
  const { service, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Yoga tomorrow');
  await waitForMark('tomorrow');
  await userEvent.keyboard(' and every Monday');
  await waitFor(() => expect(service.completed).toContain('Yoga tomorrow and every Monday'), LONG_WAIT);
  await userEvent.keyboard('{Enter}Run tomorrow');
  await waitForMark('tomorrow');
  await userEvent.keyboard(' and every Friday{Enter}');
  await expectTasks([
    { title: 'Yoga tomorrow and every Monday', alert: null },
    { title: 'Run tomorrow and every Friday', alert: null, dueDate: 0 },
  ]);
});

test('a task added while the date service is briefly unreachable gets its date later', async () => {
  const { expectTasks } = await openLoadedBar();
  // Kept because `mockRejectedValue` replaces the implementation. It is put back only after a
  // request has failed, so the date can come only from a later attempt.
  const respond = vi.mocked(fetch).getMockImplementation() as typeof fetch;
  const fail = vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'));
  // Forgets the calls made before this point, so that the wait below sees a request that failed.
  fail.mockClear();
  await userEvent.keyboard('Milk tomorrow{Enter}');
  await waitFor(() => expect(fail).toHaveBeenCalled(), LONG_WAIT);
  vi.mocked(fetch).mockImplementation(respond);
  await expectTasks([{ title: 'Milk', dueDate: PHRASES.tomorrow }]);
});

// The title is the same from the moment the task is added, so the test first waits for the error
// report and only then checks that the task is unchanged.
test('when the date service is unreachable, tasks are added as typed', async () => {
  const report = vi.spyOn(VelmoErrorReporter, 'captureException').mockReturnValue('');
  const { expectTasks } = await openLoadedBar();
  vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'));
  await userEvent.keyboard('Milk tomorrow{Enter}');
  await waitFor(() => expect(report).toHaveBeenCalled(), LONG_WAIT);
  await expectTasks([{ title: 'Milk tomorrow', alert: null }]);
});

// Clicking the button while it shows a reminder rejects the detected word. The rejection outlives
// the first task, so "Write tomorrow" stays as typed although the service has found a date in it.
test('a rejected date stays in the title of this task and the next', async () => {
  const { service, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Read tomorrow');
  await waitForMark('tomorrow');
  await click(/^Reminder: /);
  await waitForNoMark();
  await userEvent.keyboard('{Enter}Write tomorrow{Enter}');

  await waitFor(() => expect(service.completed).toContain('Write tomorrow'), LONG_WAIT);
  await expectTasks([
    { title: 'Read tomorrow', alert: null },
    { title: 'Write tomorrow', alert: null },
  ]);
});

test('editing inside the marked words unmarks them and keeps the caret', async () => {
  await openLoadedBar();
  await userEvent.keyboard('Milk tomorrow');
  await waitForMark('tomorrow');
  // Three steps left from the end put the caret between "tomor" and "row". Both letters must land
  // there together, which fails if removing the mark moves the caret after the "x".
  await userEvent.keyboard('{ArrowLeft>3/}xy');
  expect(getField().textContent).toBe('Milk tomorxyrow');
  await waitForNoMark();
});

// Signs in again with changed settings while the bar is open, so the mark has to react without
// further typing.
test('turning detection off in the settings removes the mark', async () => {
  const { desktop } = await openLoadedBar();
  await userEvent.keyboard('Milk tomorrow');
  await waitForMark('tomorrow');
  desktop.signIn({ webConfig: UserSettingsRecord.create({ smartTypeTimeDetection: false }) });
  await waitForNoMark();
});

// In turn: no label matches, "#" stands inside a word, a space ends the search, Escape dismisses
// the suggestions, and the caret has left the end of the word. In each case the final Enter must
// submit the text as it is.
test.each([
  ['#xyz{Enter}', '#xyz'],
  ['a#ho{Enter}', 'a#ho'],
  ['#ho again{Enter}', '#ho again'],
  ['Room #ho{Escape}{Enter}', 'Room #ho'],
  ['Room #ho{ArrowLeft}{Enter}', 'Room #ho'],
])('typing %s accepts no completion', async (keys, title) => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard(keys);
  await expectTasks([{ title, labels: [] }]);
});

// Tab and ArrowDown both lead from the editor to the create button. Typing goes on directly after
// each Enter, so the focus must be back in the editor by then.
test('a new label and a new list can be created from the popovers with the keyboard', async () => {
  const { sync, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Sow #seeds');
  await expect.element(page.getByRole('button', { name: 'Create tag “seeds”' })).toBeVisible();
  await userEvent.keyboard('{Tab}{Enter}/Garden');
  await expect.element(page.getByRole('button', { name: 'Create list “Garden”' })).toBeVisible();
  await userEvent.keyboard('{ArrowDown}{Enter}beans{Enter}');

  // The new records get generated IDs, so they are looked up by name.
  const { label, category } = sync.read();
  const labels = [[...label.values()].find(({ name }) => name === 'seeds')?.id];
  const categoryId = [...category.values()].find(({ name }) => name === 'Garden')?.id;
  await expectTasks([{ title: 'Sow beans', labels, categoryId }]);
});

// " up" is typed without clicking into the field again, so it reaches the title only if the
// popovers left the focus there.
test('in a list view the toolbar buttons open popovers, and the editor keeps the focus', async () => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Mop');
  await click('Tags');
  await page.getByRole('checkbox', { name: 'home' }).click();
  await click('List');
  await click(/^Household/);
  await userEvent.keyboard(' up{Enter}');
  await expectTasks([{ title: 'Mop up', labels: ['home'], categoryId: 'house' }]);
});

test('letters find a list in the open popover instead of changing the title, and Enter chooses it', async () => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Mop');
  await click('List');
  await expect.element(page.getByRole('button', { name: /^Household/ })).toBeVisible();
  // The "x" matches neither list. It must not end up in the title, nor keep "hou" from finding
  // "Household".
  await userEvent.keyboard('xhou{Enter}');
  await expect.poll(() => document.activeElement).toBe(getField());
  await userEvent.keyboard(' up{Enter}');
  await expectTasks([{ title: 'Mop up', categoryId: 'house' }]);
});

// The store ends up with one checked task and one sub-task of it. The count would be 0 if checked
// tasks were left out and 2 if sub-tasks were included. The click is the assertion, as it fails
// when no option has this name.
test('the offered lists show how many tasks they have, checked ones included but no sub-tasks', async () => {
  const { sync, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Mop{Enter}');
  await expectTasks([{ title: 'Mop' }]);
  const tasks = [...sync.read().task.values()];
  const subTasks = tasks.map((task) => task.set('id', 'rinse').set('parentGlobalTaskId', task.id));
  sync.update({ task: [...tasks.map((task) => task.set('status', TaskStatus.CHECKED)), ...subTasks] });
  await userEvent.keyboard('/');
  await page.getByRole('option', { name: 'Personal Tasks: 1' }).click();
});

// The toolbar is absent until something is typed. "Someday" is a choice of its own, stored as a
// null due date with an alert of type NONE, unlike the 0 and null of a task without a reminder.
test('in a column the toolbar buttons open dialogs, which return the focus to the editor', async () => {
  const { expectTasks } = await openLoadedBar({ showToolbarWhenFocused: false, initialCategoryId: 'house' });
  expect(screen.queryByRole('button', { name: 'List' })).toBeNull();
  await userEvent.keyboard('Mop');
  await click('List');
  await page.getByText('Personal').click();
  await userEvent.keyboard(' up');
  await click('Reminder');
  await click('Someday');
  await userEvent.keyboard('!{Enter}');
  await expectTasks([{ title: 'Mop up!', categoryId: 'personal', dueDate: null, alert: { type: 'NONE' } }]);
});

test.each(['a click', 'Enter'])('pasted lines become one task each after %s', async (action) => {
  const onAddMultiline = vi.fn();
  await openLoadedBar({ onAddMultiline });
  // Contains a Windows line break, an empty line and spaces around "Eggs", yet only three trimmed
  // lines may remain.
  paste('Milk\r\n\n  Eggs \nSalt');
  const offer = await screen.findByRole('button', { name: 'Add 3 tasks?' });
  await (action === 'Enter' ? userEvent.keyboard('{Enter}') : userEvent.click(offer));
  expect(onAddMultiline.mock.calls).toEqual([[{ lines: ['Milk', 'Eggs', 'Salt'] }]]);
  await screen.findByText('Added: 3');
  await waitFor(() => expect(getField().textContent).toBe(''), LONG_WAIT);
});

// In the second case the service answers with 10 March at 17:00, but the column is 11 March, so
// only the time is taken over. "Eggs" comes first because the last line is created first.
test.each([
  ['tomorrow', undefined, tomorrowAt(9)],
  ['at 5pm', tomorrowAt(0), tomorrowAt(17)],
])(
  '"%s" in a pasted line sets a reminder on the day of its column or its own',
  async (words, columnDay, dueDate) => {
    const { expectTasks } = await openLoadedBar({ columnDay });
    paste(`Milk ${words}\nEggs`);
    await click('Add 2 tasks?');
    await expectTasks([{ title: 'Eggs' }, { title: 'Milk', dueDate }]);
  },
);

// The gate closes before the click, so the first requests stay pending and the count stops at 4.
// The remaining lines are requested after it opens.
test('the dates of a long pasted list are requested a few at a time', async () => {
  const { service, expectTasks } = await openLoadedBar();
  const responses = createGate();
  paste(Array(12).fill('Milk tomorrow').join('\n'));
  const offer = page.getByRole('button', { name: 'Add 12 tasks?' });
  await expect.element(offer).toBeVisible();
  service.gate = responses.opened;
  // The "&" right after "tomorrow" limits the count to single lines, as a query for the whole
  // pasted text would go on at that point.
  const isForLine = ([url]: Parameters<typeof fetch>) => String(url).includes('q=Milk+tomorrow&');
  await offer.click();
  await expect.poll(() => vi.mocked(window.fetch).mock.calls.filter(isForLine).length).toBe(4);
  responses.open();
  await expectTasks(Array(12).fill({ title: 'Milk', dueDate: PHRASES.tomorrow }));
});

// A line that is too long keeps the start as its title and puts the complete line into the note.
// Once the offer is closed, Enter submits both lines as one task, so its note holds the entire
// text, "Milk" included.
test('the rest of a title that is too long goes into the note, for a pasted line and for a whole text', async () => {
  const full = 'a'.repeat(TASK_TITLE_MAX_LENGTH);
  const text = `${full}b\nMilk`;
  const { expectTasks } = await openLoadedBar();
  paste(text);
  await click('Add 2 tasks?');
  const fromLines = [
    { title: 'Milk', note: '' },
    { title: full, note: `${full}b` },
  ];
  await expectTasks(fromLines);

  paste(text);
  await click('Close');
  await userEvent.keyboard('{Enter}');
  await expectTasks([...fromLines, { title: full, note: text }]);
});

// The emoji takes two UTF-16 units and only one is left below the limit. Half of it would be an
// invalid character, so the title ends one unit short.
test('the title is truncated at its limit without splitting a character', async () => {
  const { expectTasks } = await openLoadedBar();
  const title = 'a'.repeat(TASK_TITLE_MAX_LENGTH - 1);
  paste(`${title}🎉 and more`);
  await userEvent.keyboard('{Enter}');
  await expectTasks([{ title }]);
});

// The first Escape must leave "a" in place. After Backspace the field is empty, and the same key
// closes it.
test('Escape closes the field and focuses the trigger only when the field is empty', async () => {
  await openLoadedBar();
  await userEvent.keyboard('a{Escape}');
  expect(getField().textContent).toBe('a');
  await userEvent.keyboard('{Backspace}{Escape}');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Add Task' })));
});
