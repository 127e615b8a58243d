/*
 * Tests the tasks route in a real browser, from user input to the rendered rows and the stored
 * records. `openView` fills a store, writes the stored view choices and renders the route in a
 * memory router, so it has to run before the other helpers. These find rows by their visible name
 * and act on them by pointer or keyboard. The tests compare the rows, headings included, as one
 * string in DOM order, and read records through `getTask` or `sync`. The clock starts at the same
 * fixed time for each test, which makes groups such as Today and Tomorrow predictable.
 */
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import axe from 'axe-core';
import { range } from 'es-toolkit';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper, type TestRecords } from '../../../../test/pages/createStoreWrapper';
import { LABEL_NAME_MAX_LENGTH } from '../../../model/config/limits';
import {
  TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX,
  TASK_GROUPS_VIEW_USS_KEY,
} from '../../../model/config/storageKeys';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import { TaskGroupsView } from '../../../model/enums/TaskGroupsView';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getUserSessionStorageKeyNameInStorage } from '../../auth/userSessionStorageKeys';
import { TaskGroupsFilter } from '../../data/taskGroups/TaskGroupsFilter';
import { isTaskRecurring } from '../../data/tasks/taskPredicates';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { getTaskDropTargetProps } from '../../widgets/taskRow/taskDropTarget';
import { TasksRouteWrapper } from './TasksRouteWrapper';

/** Returns the timestamp of `hour` o'clock, `day` days after the tests' fixed date. */
const at = (day: number, hour: number) => new Date(2027, 2, 10 + day, hour).getTime();

// Only `Date` is faked, so timers, polling and animations run as usual, and the faked time moves
// on with the real one. It starts at 8 o'clock, so a task at `at(0, 9)` is still ahead on the same
// day.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: at(0, 8), shouldAdvanceTime: true }));
// The tree is unmounted while the clock is still faked, so no mounted component gets to see the
// real date.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The first list is the one that `openView` opens by default and that `tasks` fills. The second
 * serves as a target for moves and as a list whose settings must stay unaffected.
 */
const LISTS = [
  { id: 'house', name: 'Household', position: '8000', isDefault: true },
  { id: 'garden', name: 'Allotment', position: '9000' },
];
const LABELS = [
  { id: 'errands', name: 'errands', color: '#0da5f3' },
  { id: 'calls', name: 'calls', color: '#0da5f3' },
];
/**
 * The key ends in a list's ID, so this grouping is stored for "house" only.
 */
const BY_TIME = { [`${TASK_GROUPS_CATEGORY_FILTER_USS_KEY_PREFIX}house`]: TaskGroupsFilter.TIME };
const IN_COLUMNS = { ...BY_TIME, [TASK_GROUPS_VIEW_USS_KEY]: TaskGroupsView.MULTI_COLUMN };
/**
 * An upper limit, not a delay: polling ends as soon as the expectation holds.
 */
const LONG_WAIT = { timeout: 90_000 };

/** Creates tasks in the list "Household", in the given order. Each task's title is its ID. */
const tasks = (fields: Record<string, Partial<TaskRecord>>): TestRecords => ({
  task: Object.entries(fields).map(([id, more], index) => ({
    id,
    title: id,
    categoryId: 'house',
    position: (0x4000 + index).toString(16),
    ...more,
  })),
});

/**
 * Renders the route at `path` and returns handles to the router, the store and the desktop stub.
 * `stored` maps plain setting keys to their numeric values.
 */
async function openView(
  records: TestRecords,
  stored: Record<string, number> = {},
  path = '/tasks/lists/house',
) {
  // `records` is spread last, so a test can replace the default lists or labels by passing its own
  // `category` or `label`.
  const {
    wrapper: Frame,
    sync,
    desktop,
  } = await createStoreWrapper({ category: LISTS, label: LABELS, ...records });
  // The choices must be in place before `render`, so that the first render already finds them.
  // They are stored as strings, under the key name derived for the user's session.
  for (const [key, value] of Object.entries(stored)) {
    desktop.stored.set(getUserSessionStorageKeyNameInStorage(key), String(value));
  }
  // The child route lets the path of an opened task match while the wrapper stays mounted. Its
  // element is null because the child itself has nothing to show.
  const routes = ['/tasks/lists/:categoryId', '/tags/tag/:labelId'].map((path) => ({
    path,
    element: <TasksRouteWrapper />,
    children: [{ path: 'tasks/:taskId', element: null }],
  }));
  // Paths outside the two tested routes end at the wildcard. Redirects and navigation away can
  // thus be checked without rendering other screens.
  const router = createMemoryRouter([...routes, { path: '*', element: 'Elsewhere' }], {
    initialEntries: [path],
  });
  // The two paragraphs are drop targets outside the view. The fixed height of `main` limits how
  // many rows fit, which the tests about scrolling and partly rendered lists depend on.
  render(
    <Frame>
      <p {...getTaskDropTargetProps({ type: 'CATEGORY', categoryId: 'garden' })}>To the allotment</p>
      <p {...getTaskDropTargetProps({ type: 'LABEL', labelId: 'calls' })}>To the calls</p>
      <main style={{ blockSize: 740 }}>
        <RouterProvider router={router} />
      </main>
      <ModalRoot />
    </Frame>,
  );
  // Reads the store anew at each call. The title is compared as well as the ID because tasks added
  // during a test have an ID that the test doesn't know. If several tasks match, the first in the
  // map is returned.
  const getTask = (id: string) =>
    [...sync.read().task.values()].find((task) => task.title === id || task.id === id);
  return { router, sync, desktop, getTask };
}

/**
 * Group headings are rows too, which is why names such as "Today" and "Someday" appear in the
 * expected strings.
 */
const getRows = () => [...document.querySelectorAll<HTMLElement>('[data-row]')];
/**
 * A heading is named by its `h2`, a task by its focusable element. The whole text content counts,
 * so a number shown inside a heading becomes part of its name.
 */
const getName = (row: Element) => row.querySelector('h2, [data-row-focus]')?.textContent;
const expectRows = (names: string) =>
  expect.poll(() => getRows().map(getName).join(' '), LONG_WAIT).toBe(names);
/**
 * The cast hides that the result is undefined if no such row is rendered, and some tests check for
 * exactly that. Of several rows with the same name, the first is returned.
 */
const getRow = (name: string) => getRows().find((row) => getName(row) === name) as HTMLElement;
const getFocus = () => document.activeElement?.textContent;
/**
 * Without `exact`, a name such as "a" would also match other buttons that contain the letter, for
 * example "Add Task".
 */
const click = (name: string) => page.getByRole('button', { name, exact: true }).click();
const getPaneTitle = () => page.getByRole('region').getByRole('textbox', { name: 'Title' });

/**
 * Running animations are finished first, as an element that is still moving would be measured in
 * the wrong place. The result doubles as the options of a pointer event for the primary button.
 */
function getCentre(element: Element) {
  for (const animation of document.getAnimations()) animation.finish();
  const { x, y, width, height } = element.getBoundingClientRect();
  return { clientX: x + width / 2, clientY: y + height / 2, isPrimary: true, button: 0 };
}

/** Drags the task to the target without releasing the pointer. */
async function dragOver(name: string, target: Element, below = 0): Promise<void> {
  // Both points are measured before the pointer goes down, because the preview moves rows during
  // the drag.
  const [from, to] = [getCentre(getRow(name)), getCentre(target)];
  fireEvent.pointerDown(within(getRow(name)).getByText(name), from);
  // The pointer first moves 10 px away from its start and then jumps to the target, `below` px
  // under the target's centre. The short first step lets the drag begin at the source.
  for (const point of [
    { ...from, clientY: from.clientY + 10 },
    { ...to, clientY: to.clientY + below },
  ]) {
    // Each move gets its own `act`, so React has rendered the effects of one before the next is
    // sent.
    await act(async () => void fireEvent.pointerMove(document.body, point));
  }
}

/**
 * The release has no coordinates of its own; the last move has decided where the task lands. It
 * can also follow a drag that Escape has cancelled, and then only waits until clicks work again.
 */
async function drop(): Promise<void> {
  await act(async () => void fireEvent.pointerUp(document.body));
  // dnd-kit swallows all clicks for a moment after a drag, which would include the test's next click.
  await expect.poll(isClickDelivered).toBe(true);
}

/**
 * Clicks a temporary element and reports whether its listener ran. A handler that stops the click
 * on its way down from the document leaves `isDelivered` false.
 */
function isClickDelivered(): boolean {
  const probe = document.body.appendChild(document.createElement('span'));
  let isDelivered = false;
  probe.addEventListener('click', (event) => {
    isDelivered = true;
    // Keeps the probe's click from bubbling to handlers on the body or the document, which could
    // take it for a click by the user.
    event.stopPropagation();
  });
  probe.click();
  probe.remove();
  return isDelivered;
}

async function drag(...parameters: Parameters<typeof dragOver>): Promise<void> {
  await dragOver(...parameters);
  await drop();
}

/**
 * `bar` is the index among the "Add Task" buttons. A plain list uses 0, and in columns 1 is the
 * bar of Tomorrow. Waiting for the focus matters because the keyboard helper types into whatever
 * element has it.
 */
async function openBar(bar = 0): Promise<void> {
  await page.getByRole('button', { name: 'Add Task' }).nth(bar).click();
  await expect.element(page.getByRole('textbox', { name: 'Add Task' }), LONG_WAIT).toHaveFocus();
}

async function add(title: string, bar = 0): Promise<void> {
  await openBar(bar);
  await userEvent.keyboard(`${title}{Enter}`);
}

/** Pastes lines into the open bar and adds each as a task. */
async function addPasted(text: string): Promise<void> {
  // The paste event goes to the focused element, so the editor must have the focus first. A caller
  // either opens the bar itself or relies on it still being open after `add`.
  await expect.poll(() => document.activeElement?.matches('[contenteditable="true"]'), LONG_WAIT).toBe(true);
  // The event carries its own data, so the test doesn't depend on the system clipboard or on
  // permission to read it.
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  document.activeElement?.dispatchEvent(
    new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
  );
  // The pattern allows a single digit, so the pasted text can have at most nine lines.
  await page.getByRole('button', { name: /^Add \d tasks\?$/ }).click();
}

test('the list and the pane update as a task is added, renamed, checked and cleared', async () => {
  const { getTask } = await openView(tasks({ Milk: {}, Salt: {} }));
  // No task was clicked: the pane shows the first task of the list by itself.
  await expect.element(getPaneTitle(), LONG_WAIT).toHaveValue('Milk');

  // The spaces around the title check that it is trimmed. The new task goes to the top and
  // replaces Milk in the pane.
  await add('  Bread ');
  await expectRows('Bread Milk Salt');
  await expect.element(getPaneTitle(), LONG_WAIT).toHaveValue('Bread');
  await getPaneTitle().fill('Rye');
  await userEvent.keyboard('{Enter}');
  await expectRows('Rye Milk Salt');

  await userEvent.click(within(getRow('Rye')).getByRole('checkbox'));
  await expectRows('Milk Salt Rye');
  await screen.findByText('Completed: Rye');
  await click('Clear completed');
  await screen.findByText('1 completed task cleared');
  await expectRows('Milk Salt');
  // Clearing doesn't remove the record. It stays in the store as DONE and is merely no longer
  // listed.
  expect(getTask('Rye')?.status).toBe(TaskStatus.DONE);
  await expect.element(getPaneTitle(), LONG_WAIT).toHaveValue('Milk');
  expect(screen.queryByRole('button', { name: 'Clear completed' })).toBeNull();
});

test('the view has no accessibility violations', async () => {
  await openView(
    tasks({ a: { dueDate: at(0, 9), labels: ['calls'] }, b: { status: TaskStatus.CHECKED } }),
    BY_TIME,
  );
  await expect.element(getPaneTitle(), LONG_WAIT).toHaveValue('a');
  // axe judges what is rendered at that moment, so a half-finished fade could distort its contrast
  // results.
  for (const animation of document.getAnimations()) animation.finish();
  const { violations } = await axe.run(screen.getByRole('main'));
  // Mapping each violation to its rule and first element makes a failure readable, as the
  // difference from the empty array shows both.
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
});

describe('dragging', () => {
  // Grouped by time, this gives "Today a b x Tomorrow c Upcoming Someday d". The checked x comes
  // last in its group although it is due first, and the empty Upcoming keeps its heading.
  const WEEK = tasks({
    a: { dueDate: at(0, 15) },
    b: { dueDate: at(0, 16) },
    x: { dueDate: at(0, 9), status: TaskStatus.CHECKED },
    c: { dueDate: at(1, 9) },
    d: {},
  });

  // The columns are the dragged task, the target row, an offset below the target's centre and the
  // expected order. Direction matters: a, dragged down onto b, lands after it, while d, dragged up
  // onto b, lands before it. A heading as target puts the task first in that group.
  test.each([
    ['a', 'b', 0, 'Today b a x Tomorrow c Upcoming Someday d'],
    ['a', 'x', 0, 'Today b a x Tomorrow c Upcoming Someday d'], // never below a checked task
    ['d', 'b', 0, 'Today a d b x Tomorrow c Upcoming Someday'],
    ['c', 'Today', 0, 'Today c a b x Tomorrow Upcoming Someday d'],
    ['a', 'Upcoming', 0, 'Today b x Tomorrow c Upcoming a Someday d'],
    ['a', 'd', 100, 'Today b x Tomorrow c Upcoming Someday d a'], // the empty space below the last group
    ['x', 'c', 0, 'Today a b x Tomorrow c Upcoming Someday d'], // checked tasks can't be dragged
  ])(
    'dragging %s to %s (+%i px) previews and then saves the order %s',
    async (name, target, below, expected) => {
      // The same order is expected before and after the release, so a preview that differs from
      // the saved result fails the test.
      await openView(WEEK, BY_TIME);
      await dragOver(name, getRow(target), below);
      await expectRows(expected);
      await drop();
      await expectRows(expected);
    },
  );

  test('Escape or a drop outside any target changes nothing', async () => {
    const { sync } = await openView(WEEK, BY_TIME);
    await dragOver('a', getRow('d'));
    await userEvent.keyboard('{Escape}');
    await drop();
    // The page heading is no drop target, so this covers a normal release in a place that accepts
    // nothing.
    await drag('a', screen.getByRole('heading', { level: 1 }));
    await expectRows('Today a b x Tomorrow c Upcoming Someday d');
    // Equal rows alone would not reveal a needless write; the store must have no unsaved change
    // either.
    expect(sync.isDirty()).toBe(false);
  });

  test('a collapsed group shows its unchecked count and expands when a task is dropped on it', async () => {
    const { getTask } = await openView(WEEK, BY_TIME);
    await click('Tomorrow');
    await expect.element(page.getByLabelText('The group contains 1 task')).toBeVisible();
    // While collapsed, the heading's text is its title followed by the count, which makes the
    // row's name "Tomorrow1". Once the drop has expanded the group, the name is "Tomorrow" again.
    await drag('a', getRow('Tomorrow1'));
    await expectRows('Today b x Tomorrow a c Upcoming Someday d');
    // The move changes the day and keeps the time: 15 o'clock today becomes 15 o'clock tomorrow.
    expect(getTask('a')?.dueDate).toBe(at(1, 15));
  });

  test('dropping on an outside label adds the label, and on an outside list moves the task', async () => {
    const { getTask } = await openView(tasks({ a: { labels: ['errands'] }, b: {} }));
    // The same label is dropped on twice on purpose. The final labels contain "calls" once, after
    // the existing "errands".
    await drag('a', screen.getByText('To the calls'));
    await drag('a', screen.getByText('To the calls'));
    await drag('a', screen.getByText('To the allotment'));
    await expectRows('b');
    expect(getTask('a')).toMatchObject({ categoryId: 'garden', labels: ['errands', 'calls'] });
  });

  test('each move of a recurring task asks whether later occurrences move too', async () => {
    const alert = TaskAlertRecord.create({
      type: TaskAlertType.OFFSET,
      repeatEndType: TaskAlertRepeatEndType.REPEAT_END_NEVER,
      repeatStartsOn: at(0, 15),
    });
    const repeatingMethod = TaskRepeatingMethod.TASK_REPEAT_DAY;
    const { getTask } = await openView(tasks({ a: { dueDate: at(0, 15), alert, repeatingMethod } }), BY_TIME);
    // With `isAll` false the dialog keeps its preselected choice, this task only. The result pairs
    // the due date with the start of the series, which shows whether just the occurrence or the
    // whole series has moved.
    const moveTo = async (group: string, isAll: boolean, button: string) => {
      await drag('a', getRow(group));
      if (isAll) await page.getByText('This and following tasks').click();
      await click(button);
      return readMoved();
    };
    // The answer takes effect as the dialog closes, so the record is read only once the dialog is
    // gone.
    const readMoved = async () => {
      await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
      return [getTask('a')?.dueDate, getTask('a')?.alert?.repeatStartsOn];
    };
    // The calls build on each other. Cancel leaves both values on day 0, the single move puts just
    // the due date on day 1, and the move of all following tasks puts both on day 2.
    expect(await moveTo('Tomorrow', true, 'Cancel')).toEqual([at(0, 15), at(0, 15)]);
    expect(await moveTo('Tomorrow', false, 'OK')).toEqual([at(1, 15), at(0, 15)]);
    expect(await moveTo('Upcoming', true, 'OK')).toEqual([at(2, 15), at(2, 15)]);
    await drag('a', getRow('Tomorrow'));
    await expect.element(page.getByRole('radio', { name: 'This task only' })).toHaveFocus();
    // The arrow key selects the next radio button, "This and following tasks", and Enter confirms.
    // Both values therefore go back from day 2 to day 1.
    await userEvent.keyboard('{ArrowDown}{Enter}');
    expect(await readMoved()).toEqual([at(1, 15), at(1, 15)]);
    // Someday has no date to repeat from, so the dialog warns that the series will end.
    await drag('a', getRow('Someday'));
    await expect.element(page.getByRole('dialog')).toHaveTextContent('will stop repeating');
  });

  // The actions are functions because the rows and the selection they use exist only after the
  // view has been opened.
  test.each([
    ['dropping', () => drag('a', getRow('Someday'))],
    [
      'rescheduling',
      async () => {
        await page
          .getByRole('region', { name: 'Multi-select' })
          .getByRole('button', { name: /remind/i })
          .click();
        await page.getByRole('dialog').getByRole('button', { name: 'Someday' }).click();
      },
    ],
  ])('%s a selection into Someday asks before it ends a series', async (_, move) => {
    const alert = TaskAlertRecord.create({
      type: TaskAlertType.OFFSET,
      repeatEndType: TaskAlertRepeatEndType.REPEAT_END_NEVER,
      repeatStartsOn: at(0, 16),
    });
    const b = { dueDate: at(0, 16), alert, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY };
    const { getTask } = await openView(tasks({ a: { dueDate: at(0, 15) }, b }), BY_TIME);
    // Alt+B starts the multi-selection, in which a click on a task selects it.
    await userEvent.keyboard('{Alt>}b{/Alt}');
    await click('a');
    await click('b');
    const question = page.getByRole('dialog', { name: 'Move to Someday?' });
    // Cancel is tried before OK, with the same selection. After Cancel even a stays in Today,
    // though it doesn't repeat: the question covers the whole selection, and nothing moves before
    // it is answered.
    for (const [button, rows] of [
      ['Cancel', 'Today a b Tomorrow Upcoming Someday'],
      ['OK', 'Today Tomorrow Upcoming Someday a b'],
    ] as const) {
      await move();
      await question.getByRole('button', { name: button }).click();
      await expect.element(question).not.toBeInTheDocument();
      await expectRows(rows);
    }
    expect(isTaskRecurring(getTask('b') as TaskRecord, Date.now())).toBe(false);
  });

  test('a reminder for a selection asks before it ends a series', async () => {
    const alert = TaskAlertRecord.create({ repeatStartsOn: at(0, 16) });
    const b = { dueDate: at(0, 16), alert, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY };
    const { getTask } = await openView(tasks({ a: { dueDate: at(0, 15) }, b }), BY_TIME);
    await userEvent.keyboard('{Alt>}b{/Alt}');
    await click('a');
    await click('b');
    // This dialog differs from the one for Someday. The tasks keep a date here, yet b still stops
    // repeating when the move is confirmed.
    const question = page.getByRole('dialog', { name: 'Edit recurring task' });
    for (const [button, rows] of [
      ['Cancel', 'Today a b Tomorrow Upcoming Someday'],
      ['OK', 'Today Tomorrow a b Upcoming Someday'],
    ] as const) {
      await page
        .getByRole('region', { name: 'Multi-select' })
        .getByRole('button', { name: /remind/i })
        .click();
      await page.getByRole('dialog').getByRole('button', { name: 'Tomorrow' }).click();
      await question.getByRole('button', { name: button }).click();
      await expect.element(question).not.toBeInTheDocument();
      await expectRows(rows);
    }
    expect(getTask('b')?.repeatingMethod).toBe(TaskRepeatingMethod.TASK_REPEAT_OFF);
  });

  test('unchecking a completed occurrence in the pane opens the repeating task, which is due again', async () => {
    const alert = TaskAlertRecord.create({ repeatStartsOn: at(0, 15) });
    const a = { dueDate: at(0, 15), alert, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY };
    const { getTask } = await openView(tasks({ a }), BY_TIME);
    fireEvent.click(within(getRow('a')).getByRole('checkbox'));
    // Checking a daily task leaves two rows with the same name: the completed occurrence under
    // Today and the repeating task, now due tomorrow.
    await expectRows('Today a Tomorrow a Upcoming Someday');
    // `first` picks the completed occurrence, because Today comes before Tomorrow in the DOM.
    await page.getByRole('button', { name: 'a', exact: true }).first().click();
    await page.getByText('Completed', { exact: true }).click();
    await expectRows('Today a Tomorrow Upcoming Someday');
    // Unchecking merges the two rows into one and takes the repeating task back from tomorrow to
    // its earlier due date.
    expect(getTask('a')?.dueDate).toBe(at(0, 15));
    await expect.element(page.getByText('Mark as complete')).toBeVisible();
  });

  test('a batch selection moves together, keeps its order and leaves out checked tasks', async () => {
    const { getTask } = await openView(WEEK, BY_TIME);
    await userEvent.keyboard('{Alt>}b{/Alt}');
    // Only d is selected by a click. Dragging b below takes d along, and the two land as "b d",
    // their order in the list.
    await click('d');
    // Clicks the text of the checked task, which must not join the selection. Its labels are still
    // empty at the end.
    fireEvent.click(within(getRow('x')).getByText('x'));
    await drag('b', getRow('Tomorrow'));
    await expectRows('Today a x Tomorrow b d c Upcoming Someday');
    await drag('b', screen.getByText('To the calls'));
    expect(['a', 'b', 'x', 'd'].map((id) => getTask(id)?.labels)).toEqual([[], ['calls'], [], ['calls']]);
  });

  test('in columns, tasks move by pointer and keyboard, get the day they are added to, and open in a modal', async () => {
    const { getTask } = await openView(WEEK, IN_COLUMNS);
    await drag('a', getRow('c'));
    await expectRows('Today b x Tomorrow a c Upcoming Someday d');
    // Focusing the row directly avoids a click, which would open the task in a modal.
    getRow('b').querySelector<HTMLElement>('[data-row-focus]')?.focus();
    // Each press moves the task one column to the right: from Today through Tomorrow to Upcoming.
    await userEvent.keyboard('{Alt>}{ArrowRight}{ArrowRight}{/Alt}');
    await expectRows('Today x Tomorrow a c Upcoming b Someday d');
    await expect.poll(getFocus).toBe('b');

    await add('e', 1);
    // The second bar belongs to Tomorrow, so the day of the month is 10 + 1 = 11.
    await expect.poll(() => new Date(getTask('e')?.dueDate ?? 0).getDate()).toBe(11);
    // A task added in columns doesn't open by itself, so the dialog further down can only come
    // from the click on c.
    expect(screen.queryByRole('dialog')).toBeNull();
    await click('c');
    await page.getByRole('dialog').getByText('Mark as complete').click();
    await expect.element(page.getByRole('dialog'), LONG_WAIT).not.toBeInTheDocument();
    expect(getTask('c')?.status).toBe(TaskStatus.CHECKED);
  });
});

test('the keyboard navigates a long list and moves a task without losing the focus', async () => {
  const many = Object.fromEntries(Array.from({ length: 2000 }, (_, index) => [`t${index}`, {}]));
  const { getTask } = await openView(tasks(many));
  // Only the rows near the visible part are in the DOM. `getRow` therefore works just for tasks
  // that are close to it.
  expect(getRows().length).toBeLessThan(40);
  await click('t1');
  // End goes to the last task, t1999, and the arrow key from there to t1998. Both are far outside
  // the rows rendered at the start.
  await userEvent.keyboard('{End}{ArrowUp}');
  expect(getFocus()).toBe('t1998');
  await expect.element(getRow('t1998')).toBeInViewport();

  // The checkbox can be reached at once, before the browser has reported that the list was scrolled.
  document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Home', bubbles: true }));
  // Not polled on purpose: the focus has to be on t0 as soon as the key event has been handled.
  expect(getFocus()).toBe('t0');
  expect(within(getRow('t0')).getByRole('checkbox').tabIndex).toBe(0);
  await userEvent.keyboard('{Alt>}{ArrowDown}{ArrowDown}{/Alt}');
  await expect.poll(() => getRows().slice(0, 4).map(getName)).toEqual(['t1', 't2', 't0', 't3']);
  await expect.poll(getFocus).toBe('t0');
  // Waits for the announcement of the new position. Two moves down from the first place lead to
  // place 3.
  await screen.findByText(/: 3$/);
  // Assistive technology must hear the position in the full list of 2000, not among the few
  // rendered rows.
  expect([getRow('t0').ariaPosInSet, getRow('t0').ariaSetSize]).toEqual(['3', '2000']);

  // A checked task moves to the end of the list, and the focus goes to the task that takes its place.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift} ');
  expect(getTask('t0')?.status).toBe(TaskStatus.CHECKED);
  // The order was t1, t2, t0, t3, so t3 moves up into the third place when t0 leaves it.
  await expect.poll(getFocus).toBe('t3');

  // Tab goes from the title to the row's next control, and Enter opens the menu with "Archive".
  // Once that is confirmed, t4 follows t3 in the same place and gets the focus.
  await userEvent.keyboard('{Tab}{Enter}');
  await page.getByText('Archive', { exact: true }).click();
  await click('Yes');
  await expect.poll(getFocus, LONG_WAIT).toBe('t4');
  // The whole list is a single tab stop.
  await userEvent.keyboard('{Tab}{Tab}');
  expect(getFocus()).toBe('Add Task');
});

test.each(['/tasks/lists/house', '/tags/tag/calls'])(
  'in %s, the rows around the next task are rendered while its title is typed',
  async (path) => {
    // The label puts these tasks into the tag view as well, so the same records serve both paths.
    const create = (prefix: string, fields: Partial<TaskRecord>) =>
      range(60).map((index) => [`${prefix}${index}`, { ...fields, labels: ['calls'] }]);
    const dated = create('today', { dueDate: at(0, 9) });
    await openView(tasks(Object.fromEntries([...dated, ...create('someday', {})])), BY_TIME, path);
    await expect.poll(() => getRow('today0'), LONG_WAIT).toBeDefined();
    // The 60 tasks due today come first, which leaves the first undated one too far down to be
    // rendered.
    expect(getRow('someday0')).toBeUndefined();

    await page.getByRole('button', { name: 'Add Task' }).click();
    // Opening the bar renders the rows around the place where the new task will go, while the list
    // itself hasn't scrolled there yet.
    await expect.poll(() => getRow('someday0'), LONG_WAIT).toBeDefined();
    await expect.element(getRow('someday0')).not.toBeInViewport();

    await expect.element(page.getByRole('textbox', { name: 'Add Task' }), LONG_WAIT).toHaveFocus();
    await userEvent.keyboard('Bread{Enter}');
    // The new task has no date and goes directly above the first undated one. Once it is added,
    // the list scrolls to it.
    await expect.poll(() => getRow('Bread')?.nextElementSibling, LONG_WAIT).toBe(getRow('someday0'));
    await expect.element(getRow('Bread')).toBeInViewport();
  },
);

test('the list stays where it is when the focused task is checked before it has opened', async () => {
  await openView(tasks(Object.fromEntries(range(200).map((index) => [`t${index}`, {}]))));
  await click('t0');
  await expect.element(getPaneTitle()).toHaveValue('t0');
  // Without a pause in between, the router opens the task only after both.
  document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
  // The direct `click` runs synchronously after the key event, with no waiting step in which the
  // router could act.
  within(getRow('t1')).getByRole('checkbox').click();
  // The key had already chosen t1, so the pane still opens it, while the focus goes on to t2,
  // which takes its place in the list.
  await expect.element(getPaneTitle()).toHaveValue('t1');
  await expect.element(getRow('t2')).toBeInViewport();
  await expect.poll(getFocus).toBe('t2');
});

test('tasks that are ticked one after another keep their places until the pointer leaves, even a repeating one', async () => {
  const alert = TaskAlertRecord.create({
    type: TaskAlertType.OFFSET,
    repeatEndType: TaskAlertRepeatEndType.REPEAT_END_NEVER,
    repeatStartsOn: at(0, 16),
  });
  const b = { dueDate: at(0, 16), alert, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY };
  const { getTask } = await openView(tasks({ a: {}, b, c: {}, d: {}, e: {} }));
  // Appends a tick to the name of each row whose checkbox is checked, so one string shows both
  // order and state.
  const readRows = () =>
    getRows().map((row) => getName(row) + (row.querySelector('[aria-checked="true"]') ? '✓' : ''));
  // No time passes in between, in which the list could settle.
  const tick = (index: number) =>
    fireEvent.click(within(getRows()[index] as HTMLElement).getByRole('checkbox'), { detail: 1 });

  for (const index of [0, 1, 2]) tick(index);
  // The repeating task has advanced, but its completed copy is shown in its place.
  expect(readRows().join(' ')).toBe('a✓ b✓ c✓ d e');
  // The record found is the repeating task itself, which has moved on by one day.
  expect(getTask('b')?.dueDate).toBe(at(1, 16));
  // The second row is still the completed copy. Unchecking it brings the repeating task back to
  // today without changing the order of the rows.
  tick(1);
  expect(readRows().join(' ')).toBe('a✓ b c✓ d e');
  expect(getTask('b')?.dueDate).toBe(at(0, 16));
  // The pointer leaves the element two levels above the row, and only then do the checked a and c
  // move to the end.
  fireEvent.mouseLeave(getRow('a').parentElement?.parentElement as HTMLElement);
  await expect.poll(() => readRows().join(' ')).toBe('b d e a✓ c✓');
});

test.each(['Title', 'Note'])(
  'Escape leaves the %s of the open task, so that shortcuts work',
  async (name) => {
    const { sync } = await openView(tasks({ Milk: { note: 'Oat' } }));
    await click('Milk');
    await page.getByRole('region').getByRole('textbox', { name }).click();
    // If Escape failed to leave the field, Alt+B would not reach the shortcut. The typed "s" must
    // survive Escape, giving "Milks" or "Oats".
    await userEvent.keyboard('{End}s{Escape}{Alt>}b{/Alt}');
    await expect.element(page.getByRole('region', { name: 'Multi-select' })).toBeVisible();
    expect(sync.read().task.get('Milk')).toMatchObject(
      name === 'Title' ? { title: 'Milks' } : { note: 'Oats' },
    );
  },
);

test('after Escape, Enter leads back into the note of the open task, also if it has links', async () => {
  const { sync } = await openView(tasks({ Milk: { note: 'Oat, see https://oat.example' } }));
  await click('Milk');
  const note = page.getByRole('region').getByRole('textbox', { name: 'Note' });
  // Clicks near the start of the text, away from the link at its end, so that the note is edited
  // and the link isn't followed.
  await note.click({ position: { x: 5, y: 5 } });
  // The "b" lands right behind "/a", which shows that Enter puts the caret back at the end of the
  // note.
  await userEvent.keyboard('{End}/a{Escape}{Enter}b');
  await expect.poll(() => sync.read().task.get('Milk')?.note).toBe('Oat, see https://oat.example/ab');
});

test('after a task is checked with the mouse, the arrow keys continue from its row', async () => {
  await openView(tasks({ a: {}, b: {}, c: {}, d: {} }));
  await userEvent.click(within(getRow('b')).getByRole('checkbox'));
  await expectRows('a c d b');
  // The focus has followed b to the end of the list, so the arrow key leads up to d and not to a
  // neighbour of its old place.
  expect(getFocus()).toBe('b');
  await userEvent.keyboard('{ArrowUp}');
  expect(getFocus()).toBe('d');
});

test('after a click on a row beside the title, the arrow keys continue from that row', async () => {
  await openView(tasks({ a: {}, b: {}, c: {} }));
  // The point is close to the row's upper edge, outside the title, so the row itself has to handle
  // the click.
  await userEvent.click(getRow('b'), { position: { x: 100, y: 4 } });
  await expect.element(getPaneTitle()).toHaveValue('b');
  await userEvent.keyboard('{ArrowDown}');
  expect(getFocus()).toBe('c');
});

test('when another device archives the opened task, the pane and the focus go to the same task', async () => {
  const { desktop, getTask } = await openView(tasks({ a: {}, b: {}, c: {}, d: {} }));
  await click('b');
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(getPaneTitle(), LONG_WAIT).toHaveValue('c');
  const task = getTask('c') as TaskRecord;
  // A changed clone is sent, as editing the stored record in place would alter the store before
  // the update arrives. `act` makes React render the result at once.
  act(() => desktop.receive({ task: [Object.assign(structuredClone(task), { status: TaskStatus.DONE })] }));
  await expectRows('a b d');
  // The next task, d, takes over from c. The focus and the pane must agree on it, or the arrow
  // keys would continue from another task than the one shown.
  expect(getFocus()).toBe('d');
  await expect.element(getPaneTitle()).toHaveValue('d');
});

test("a row's menu moves the task to another list, and clicks in its dialog don't open the task", async () => {
  const { getTask, router } = await openView(tasks({ a: {}, b: {} }));
  await userEvent.click(getRow('b'), { button: 'right' });
  await click('Lists');
  await expect.element(page.getByRole('dialog')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  // Closing the dialog returns the focus to the row whose menu opened it.
  await expect.poll(getFocus).toBe('b');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();

  await userEvent.click(getRow('b'), { button: 'right' });
  await click('Lists');
  await page.getByRole('dialog').getByText('Allotment').click();
  await expectRows('a');
  expect(getTask('b')?.categoryId).toBe('garden');
  // The path has no task part, so neither the clicks in the menu nor those in the dialog have
  // opened a task.
  expect(router.state.location.pathname).toBe('/tasks/lists/house');
});

test('switching to grouping by time sorts each day once and affects only this list', async () => {
  const late = { dueDate: at(0, 18) };
  const { router } = await openView(
    tasks({ late, none: {}, early: { dueDate: at(0, 9) }, g: { categoryId: 'garden' } }),
  );
  await click('View');
  await click('Sort by: List');
  await userEvent.keyboard('{Escape}');
  // The switch orders the tasks of a day by time, although late comes before early in the list.
  await expectRows('Today early late Tomorrow Upcoming Someday none');
  await drag('late', getRow('early'));
  // The dragged order stays, against the times of 18 and 9 o'clock: the view doesn't sort the day
  // again.
  await expectRows('Today late early Tomorrow Upcoming Someday none');
  await router.navigate('/tasks/lists/garden');
  // No headings appear here, so the other list is still ungrouped.
  await expectRows('g');
});

test.each([
  ['the list', {}, 0, 'Bowls Cups Milk', 0],
  ['the column for tomorrow', IN_COLUMNS, 1, 'Today Tomorrow Bowls Cups Upcoming Someday Milk', 11],
])('pasted lines become separate tasks of %s', async (_, stored, bar, rows, day) => {
  const { getTask } = await openView(tasks({ Milk: { dueDate: null } }), stored);
  await openBar(bar);
  await addPasted('Bowls\nCups');
  await expectRows(rows);
  expect(getTask('Cups')).toMatchObject({ categoryId: 'house' });
  // A `day` of 0 stands for the plain list, where the first pasted task opens in the pane instead.
  if (day) expect(new Date(getTask('Cups')?.dueDate ?? 0).getDate()).toBe(day);
  else await expect.element(getPaneTitle(), LONG_WAIT).toHaveValue('Bowls');
});

test('a label view adds its label to new tasks, and rejects a duplicate label name', async () => {
  const { getTask, sync } = await openView({}, {}, '/tags/tag/errands');
  await add('Stamps');
  await expect.poll(() => getTask('Stamps')?.labels).toEqual(['errands']);
  // The bar is still open and focused after `add`, so the paste needs no new click on the button.
  await addPasted('Bank\nCobbler');
  await expect.poll(() => getTask('Cobbler')?.labels).toEqual(['errands']);

  const title = page.getByRole('heading', { level: 1 }).getByRole('textbox');
  // Leaving the field with Tab ends the edit. The name is then read from the store, so the result
  // is what was saved and not what the field shows.
  const rename = async (name: string) => {
    await title.fill(name);
    await userEvent.tab();
    return sync.read().label.get('errands')?.name;
  };
  // A name that is one character too long is cut to the limit, not refused.
  expect(await rename('x'.repeat(LABEL_NAME_MAX_LENGTH + 1))).toHaveLength(LABEL_NAME_MAX_LENGTH);
  expect(await rename(' town ')).toBe('town');
  // A blank name is dropped and the last valid one stays, without a message. Only the duplicate
  // further down opens one.
  expect(await rename('  ')).toBe('town');
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(await rename('calls')).toBe('town');
  await expect.element(page.getByText('An identical tag already exists.')).toBeVisible();
});

test.each(['/tasks/lists/garden', '/myday'])(
  'navigating to %s without leaving the title discards the half-typed name',
  async (path) => {
    const { router, sync } = await openView({});
    const title = within(screen.getByRole('heading', { level: 1 })).getByRole('textbox');
    act(() => title.focus());
    // The text is changed without a blur, so the edit is still open when the route changes.
    fireEvent.change(title, { target: { value: 'Hou' } });
    await act(() => router.navigate(path));
    // The old input must be gone, not reused for the next view, where the half-typed text could be
    // saved under another list.
    expect(title.isConnected).toBe(false);
    expect([...sync.read().category.values()].map(({ name }) => name)).toEqual(['Household', 'Allotment']);
  },
);

test.each(['/tasks/lists/none', '/tasks/lists/gone', '/tags/tag/none'])(
  '%s redirects to all tasks',
  async (path) => {
    // "none" exists neither as a list nor as a label, and "gone" is stored but marked as deleted;
    // each of them must redirect.
    const { router } = await openView({ category: [...LISTS, { id: 'gone', isDeleted: 1 }] }, {}, path);
    await expect.poll(() => router.state.location.pathname).toBe('/tasks/all');
  },
);
