/*
 * Renders the task columns in a browser over a store of test records, then checks what the columns
 * show and what a move or an addition writes. A test calls show() to fill the store and render a
 * view, acts through move() or the pointer, and reads the page back with getColumns(). The lookup
 * that show() returns finds the stored record by title. The clock stands at noon on 6 May 2026,
 * which decides what counts as overdue, today or upcoming.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { act, cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper, type TestRecords } from '../../../../../test/pages/createStoreWrapper';
import { TaskAlertType } from '../../../../model/enums/TaskAlertType';
import { TaskRepeatingMethod } from '../../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../../model/records/TaskAlertRecord';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { MulticolumnTasks } from './MulticolumnTasks';
// Imported up front, so that the tests don't have to wait for the lazily loaded editor.
import '../../../widgets/quickAdd/task/SmartTypeField';

/** Returns a time in May 2026. The 6th is a Wednesday. */
const at = (day: number, hours: number, minutes = 0) => new Date(2026, 4, day, hours, minutes).getTime();
const NOW = at(6, 12);

// The faked clock stands still, so a new due date can be compared with NOW to the millisecond.
// Timers stay real, and waiting works as usual.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW }));
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const VIEWS = {
  week: { groupsType: TaskGroupsType.NEXT_SEVEN_DAYS, groupsFilter: TaskGroupsFilter.TIME },
  dates: { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TaskGroupsFilter.TIME },
  lists: { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TaskGroupsFilter.CATEGORY },
  labels: { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TaskGroupsFilter.LABEL },
};

/**
 * House has the lower position and becomes the first column although Garden is listed before it.
 * The lists Old and Shop and the label "gone" must not appear as columns.
 */
const RECORDS = {
  category: [
    { id: 'garden', name: 'Garden', position: '9000' },
    { id: 'house', name: 'House', position: '8000', isDefault: true },
    { id: 'old', name: 'Old', position: 'a000', isDeleted: 1 },
    { id: 'shop', name: 'Shop', position: 'b000', isGroceryList: true },
  ],
  label: [
    { id: 'in', name: 'in', color: '#0da5f3' },
    { id: 'out', name: 'out', color: '#0da5f3' },
    { id: 'gone', name: 'gone', color: '#0da5f3', isDeleted: true },
  ],
} satisfies TestRecords;

/**
 * The ID is required because it also serves as the title unless a test gives another one.
 */
type Task = NonNullable<TestRecords['task']>[number] & { id: string };

async function show(view: keyof typeof VIEWS, tasks: Task[], search = '', selectTask = () => {}) {
  // The fields are spread last, so they override the defaults. Positions rise with the index, as
  // in 8000 and 8001, which keeps up to ten tasks in the given order.
  const task = tasks.map((fields, index) => ({
    title: fields.id,
    categoryId: 'house',
    position: `800${index}`,
    ...fields,
  }));
  const { wrapper, sync } = await createStoreWrapper({ ...RECORDS, task });
  const element = (
    <MulticolumnTasks
      {...VIEWS[view]}
      isBatchMode={false}
      batchSelections={new Set()}
      selectTask={selectTask}
      onTaskStatusChange={() => {}}
    />
  );
  // The route matches any path; only the query string matters, since it carries the filters.
  const router = createMemoryRouter([{ path: '*', element }], { initialEntries: [`/${search}`] });
  render(<RouterProvider router={router} />, { wrapper });
  // The store is read on each call, so the lookup also sees edits made after rendering.
  return (title: string) => [...sync.read().task.values()].find((record) => record.title === title);
}

/** Returns one string for each column: its title followed by the titles of its tasks. */
const getColumns = () =>
  screen.getAllByRole('region').map((column) => {
    // The titles are read in page order, so the strings also verify sorting, as in "Today late
    // night".
    const titles = [...column.querySelectorAll('.TaskItem__title')].map((title) => title.textContent);
    return [within(column).getByRole('heading').textContent, ...titles].join(' ');
  });

async function move(title: string, key: 'ArrowLeft' | 'ArrowRight' | 'ArrowDown', times = 1): Promise<void> {
  // A task with two labels has a button in two columns; the first one is taken.
  act(() => screen.getAllByRole('button', { name: title })[0]?.focus());
  // Alt is held down during all presses of the arrow key and released at the end.
  await userEvent.keyboard(`{Alt>}${`{${key}}`.repeat(times)}{/Alt}`);
}

/**
 * The dates lie on the edges of the columns: the last minute of today, the first of tomorrow, the
 * last minute of the seven days on the 12th, and the minute after it. A due date of 0 means none.
 */
const TASKS: Task[] = [
  { id: 'late', dueDate: at(1, 9), labels: ['in', 'out'] },
  { id: 'night', dueDate: at(6, 23, 59), labels: ['gone'] },
  { id: 'next', dueDate: at(7, 0), categoryId: 'garden', labels: ['out'] },
  { id: 'last', dueDate: at(12, 23, 59) },
  { id: 'far', dueDate: at(13, 0) },
  { id: 'never', dueDate: 0 },
  { id: 'milk', dueDate: at(6, 13), categoryId: 'shop' },
];

// A task appears once for each of its labels, so "late" is under both #in and #out, while "night"
// counts as untagged because its label is deleted. The due date filter has no effect on date
// columns, where "next" stays although it is due tomorrow, but in the list columns it leaves only
// "night".
test.each([
  ['week', '', 'Today late night|Tomorrow next|Friday|Saturday|Sunday|Monday|Tuesday last'],
  ['dates', '', 'Today late night|Tomorrow next|Upcoming last far|Someday never'],
  ['lists', '', 'House late night last far never|Garden next'],
  ['labels', '', 'No tags night last far never|#in late|#out late next'],
  ['dates', '?filters={"labels":["out"],"dueDate":"today__n"}', 'Today late|Tomorrow next|Upcoming|Someday'],
  ['lists', '?filters={"dueDate":"today__n"}', 'House night|Garden'],
  ['lists', '?filters={"labels":["unlabeled"]}', 'House night last far never|Garden'],
] as const)(
  'the view "%s" with the query "%s" shows the expected columns',
  async (view, search, expected) => {
    await show(view, TASKS, search);
    // Both sides are lower-cased, so the capitalization of the titles is not checked.
    expect(getColumns().join('|').toLowerCase()).toBe(expected.toLowerCase());
  },
);

// A move keeps the time of day, so 9:30 stays 9:30. The exceptions are a time that has already
// passed today, which becomes the current time, and a task without a date, which gets 9:00 in
// Upcoming, two days from today.
test.each([
  ['dates', at(6, 9, 30), 'ArrowRight', at(7, 9, 30)],
  ['dates', at(7, 18), 'ArrowLeft', at(6, 18)],
  ['dates', at(7, 9), 'ArrowLeft', NOW], // 9:00 has already passed today
  ['dates', 0, 'ArrowLeft', at(8, 9)],
  ['dates', at(20, 9), 'ArrowRight', null],
  ['week', at(9, 17, 15), 'ArrowRight', at(10, 17, 15)],
] as const)(
  'in the view "%s", a task due at %d and moved with %s becomes due at %s',
  async (view, dueDate, key, expected) => {
    const find = await show(view, [{ id: 'a', dueDate }]);
    await move('a', key);
    expect(find('a')?.dueDate).toBe(expected);
  },
);

test('a move inside Today leaves an overdue task overdue', async () => {
  const find = await show('week', TASKS);
  await move('late', 'ArrowDown');
  expect(getColumns()[0]).toBe('Today night late');
  // The order changed, but the column did not, so the date of 1 May has to stay.
  expect(find('late')?.dueDate).toBe(at(1, 9));
});

test('a recurring task moves to another day only after confirmation', async () => {
  const alert = TaskAlertRecord.create({ repeatStartsOn: at(6, 18), repeatInterval: 1 });
  const find = await show('week', [
    { id: 'a', dueDate: at(6, 18), alert, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY },
  ]);
  await move('a', 'ArrowRight');
  await userEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  // The dialog has to be gone before the columns are read and the next move puts the focus back on
  // the task.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(getColumns()[0]).toBe('Today a');

  await move('a', 'ArrowRight');
  await userEvent.click(await screen.findByRole('button', { name: /^ok/i }));
  // Only this due date moves to the 7th. The start of the series stays on the 6th.
  expect(find('a')).toMatchObject({ dueDate: at(7, 18), alert: { repeatStartsOn: at(6, 18) } });
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The task is now in another column, and the focus must follow it there once the dialog has
  // closed.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'a' })));
});

test('the confirmation says that moving a recurring task to Someday ends the series', async () => {
  // A task due on the 20th starts in Upcoming, so one step to the right takes it to Someday.
  const alert = TaskAlertRecord.create({ repeatStartsOn: at(20, 18), repeatInterval: 1 });
  const find = await show('dates', [
    { id: 'a', dueDate: at(20, 18), alert, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY },
  ]);
  await move('a', 'ArrowRight');
  await expect
    .poll(async () => (await screen.findByRole('dialog')).textContent)
    .toContain('will stop repeating');
  // The dialog offers no options here; it can only be confirmed or cancelled.
  expect(screen.queryByRole('radio')).toBeNull();
  await userEvent.click(screen.getByRole('button', { name: 'OK' }));
  expect(find('a')).toMatchObject({ dueDate: null, alert: null });
});

test('a card is marked as late once its time has passed, and as due today until then', async () => {
  const alert = TaskAlertRecord.create({ type: TaskAlertType.OFFSET, offset: 0 });
  // At noon, 9:00 has passed and 18:00 is still to come. The third task is due tomorrow and gets
  // neither mark.
  const dueDates = [at(6, 9), at(6, 18), at(7, 9)];
  await show(
    'week',
    dueDates.map((dueDate, index) => ({ id: `task ${index}`, dueDate, alert })),
  );
  // The state is the part of the class name after "--", and undefined if the element has no such
  // class.
  const states = [...document.querySelectorAll('.TaskItemIndicatorsReminder')].map(
    ({ className }) => /--(\w+)/.exec(className)?.[1],
  );
  expect(states).toEqual(['isLate', 'isToday', undefined]);
});

test('moving between list columns changes the list; moving between label columns does nothing', async () => {
  let find = await show('lists', TASKS);
  await move('late', 'ArrowRight');
  // The moved task lands before the one that was already in the column.
  expect(getColumns()[1]).toBe('Garden late next');
  expect(find('late')?.categoryId).toBe('garden');

  cleanup();
  find = await show('labels', TASKS);
  const before = find('next');
  await move('next', 'ArrowLeft');
  // toBe compares identity, so the test also fails if the record is replaced by an equal one.
  expect(find('next')).toBe(before);
});

// The default time depends on the view: Friday in the week view gives midnight, while Tomorrow in
// the date view gives 9:00. Columns that set no list fall back to House, the default one.
test.each([
  ['week', 'Friday', { dueDate: at(8, 0), categoryId: 'house' }],
  ['dates', 'Tomorrow', { dueDate: at(7, 9) }],
  ['dates', 'Someday', { dueDate: 0 }],
  ['lists', 'Garden', { categoryId: 'garden' }],
  ['labels', '#out', { labels: ['out'], categoryId: 'house' }],
  ['labels', /^No/, { labels: [] }],
] as const)('in the view "%s", a task added in the column %s gets %o', async (view, name, expected) => {
  const find = await show(view, []);
  const column = within(screen.getByRole('region', { name }));
  await userEvent.click(column.getByRole('button', { name: 'Add Task' }));
  // The keys go to whatever has the focus, so the text field must be there before typing starts.
  await column.findByRole('textbox');
  await userEvent.keyboard('Rake{Enter}');
  // Searching inside the column proves that the task was added there and not elsewhere.
  await column.findByRole('button', { name: 'Rake' });
  expect(find('Rake')).toMatchObject(expected);
});

test('a double click on the offer to add pasted lines does not open one of the new tasks', async () => {
  const selectTask = vi.fn();
  const find = await show('dates', [], '', selectTask);
  const column = within(screen.getByRole('region', { name: 'Today' }));
  await userEvent.click(column.getByRole('button', { name: 'Add Task' }));
  const clipboardData = new DataTransfer();
  // The eight letters become eight lines, which matches the number in the offer below.
  clipboardData.setData('text/plain', [...'abcdefgh'].join('\n'));
  const getEditor = () => document.querySelector('[contenteditable="true"]:focus');
  // The paste event is sent to the focused editor, so the test waits until there is one.
  await expect.poll(getEditor).not.toBeNull();
  getEditor()?.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  await userEvent.click(await column.findByRole('button', { name: 'Add 8 tasks?' }));
  // A detail of 2 marks the second click of a double click, the first of which accepted the offer.
  // It now lands on a new task and must not select it.
  fireEvent.click(await column.findByRole('button', { name: 'b' }), { detail: 2 });
  expect(find('h')).toBeDefined();
  expect(selectTask).not.toHaveBeenCalled();
});
