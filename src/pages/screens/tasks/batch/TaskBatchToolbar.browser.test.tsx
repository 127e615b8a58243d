/*
 * Drives the batch toolbar in a real browser through the route of all tasks, and checks the
 * outcome in the page and in the synced store. The select helper prepares each case: it seeds
 * three tasks, starts the mode from the menu and clicks the wanted rows. Its read function returns
 * one field of all tasks, which the tests compare in the order a, b, c. Because read looks at the
 * store when called, it has to be called after the action under test.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { act, cleanup, render, screen, waitFor, within } from '@testing-library/react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { AllMyTasksRoute } from '../AllMyTasksRoute';
// Imported up front, so that the tests don't have to wait for the lazily loaded toolbar.
import './TaskBatchToolbar';

/**
 * Months count from zero, so 2 is March. The reminder test at the end depends on this day and
 * hour.
 */
const NOW = new Date(2027, 2, 10, 10);

// Only Date is faked. Timers stay real, so waiting queries and animations work as usual, while the
// faked clock moves on with real time.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
afterEach(() => {
  // Unmounts while the clock is still faked, so no component sees the time jump.
  cleanup();
  vi.useRealTimers();
});

/**
 * Waits for the button to appear and fails if several match. The area is needed where a name
 * occurs twice, such as "Remove" in both the toolbar and its dialog.
 */
const click = async (name: string | RegExp, area = document.body) =>
  userEvent.click(await within(area).findByRole('button', { name }));

/** Renders the tasks a, b and c, starts batch mode and clicks each task whose letter is in `ids`. */
async function select(ids: string) {
  // Only task a has the label "in", so selecting a and b makes that label mixed, while "out" is on
  // none of them.
  const { wrapper, sync } = await createStoreWrapper({
    category: [{ id: 'house', name: 'House', position: '8000', isDefault: true }],
    label: ['in', 'out'].map((id) => ({ id, name: id, color: '#0da5f3' })),
    task: [...'abc'].map((id) => ({
      id,
      title: id,
      categoryId: 'house',
      position: `${id}000`,
      labels: id === 'a' ? ['in'] : [],
    })),
  });
  const router = createMemoryRouter([{ path: '*', element: <AllMyTasksRoute /> }], {
    initialEntries: ['/tasks/all'],
  });
  render(
    <div style={{ position: 'relative', blockSize: 800 }}>
      <RouterProvider router={router} />
    </div>,
    { wrapper },
  );
  await page.getByRole('button', { name: 'More options' }).first().click();
  await click('Multi-select');
  const toolbar = await screen.findByRole('region', { name: 'Multi-select' });
  // The zero count shows that the mode has started before the first row is clicked.
  await screen.findByText('Multi-select: 0');
  // The clicks run one after another, and a second click on a row deselects it: "aa" ends with
  // nothing selected.
  for (const id of ids) await click(id);
  const read = <Name extends 'status' | 'labels' | 'dueDate'>(name: Name) =>
    [...sync.read().task.values()].map((task) => task[name]);
  return { toolbar, read, sync };
}

test('only "Dismiss" is enabled while nothing is selected', async () => {
  const { toolbar } = await select('aa');
  const enabled = within(toolbar)
    .getAllByRole<HTMLButtonElement>('button')
    .filter(({ disabled }) => !disabled);
  expect(enabled.map(({ ariaLabel }) => ariaLabel)).toEqual(['Dismiss']);
  await click('Dismiss');
  // The toolbar leaves with an animation, so its element is removed some time after the click.
  await waitFor(() => expect(toolbar.isConnected).toBe(false));
});

test('a row has the focus when batch mode starts and when it ends', async () => {
  const { toolbar } = await select('');
  const isOnRow = () => document.activeElement?.hasAttribute('data-row-focus');
  await expect.poll(isOnRow).toBe(true);
  // Dismisses by keyboard from inside the toolbar, so the focused element itself goes away and the
  // focus has to be handed to a row.
  within(toolbar).getByRole('button', { name: 'Dismiss' }).focus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(isOnRow).toBe(true);
});

test('Tab leads from a selected row to the toolbar, and Shift+Tab back', async () => {
  const { toolbar } = await select('a');
  const row = await screen.findByRole('button', { name: 'b' });
  row.focus();
  // The space at the start presses row b, which adds it to the selection. Tab then has to reach
  // the first toolbar button.
  await userEvent.keyboard(' {Tab}');
  expect(document.activeElement).toBe(within(toolbar).getAllByRole('button')[0]);
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(document.activeElement).toBe(row);
});

test('Escape closes the open menu and then ends batch mode', async () => {
  const { toolbar } = await select('a');
  const button = within(toolbar).getByRole('button', { name: 'Change list' });
  await click('Change list');
  await screen.findByText('Move to list:');
  await userEvent.keyboard('{Escape}');
  expect(button.ariaExpanded).toBe('false');
  expect(toolbar.isConnected).toBe(true);
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(toolbar.isConnected).toBe(false));
});

// Each case gives the letters to select, the toolbar's title, the dialog's question and the final
// statuses of a, b and c.
test.each([
  [
    'b',
    '1 Task selected',
    'delete the selected task?',
    [TaskStatus.UNCHECKED, TaskStatus.DONE, TaskStatus.UNCHECKED],
  ],
  [
    'ac',
    '2 Tasks selected',
    'delete the 2 selected tasks?',
    [TaskStatus.DONE, TaskStatus.UNCHECKED, TaskStatus.DONE],
  ],
])('deleting the selection "%s" requires confirmation', async (ids, title, question, expected) => {
  const { toolbar, read } = await select(ids);
  expect(within(toolbar).getByRole('status').textContent).toBe(title);
  await click('Remove');
  const dialog = await screen.findByRole('dialog');
  expect(dialog.textContent).toContain(question);
  // The toolbar's button only opens the dialog, so no status may have changed yet.
  expect(read('status')).not.toContain(TaskStatus.DONE);
  await click('Remove', dialog);
  expect(read('status')).toEqual(expected);
});

test('the focus stays in the list menu until a list is chosen', async () => {
  const { toolbar } = await select('a');
  const button = within(toolbar).getByRole('button', { name: 'Change list' });
  button.focus();
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement?.textContent).toBe('House'));
  // House is the only list, so there is no further item for Tab to reach and the focus comes back
  // to the button.
  await userEvent.tab();
  expect(document.activeElement).toBe(button);
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  expect(button.ariaExpanded).toBe('false');
  expect(document.activeElement).toBe(button);
});

test('a chosen label is added to all selected tasks, and a mixed label is left unchanged', async () => {
  const { read } = await select('ab');
  await click('Apply tags');
  const dialog = await screen.findByRole('dialog');
  await userEvent.click(within(dialog).getByText('out'));
  await click('Save', dialog);
  // Label order is not under test, hence the sorting. Task a keeps "in" and gains "out", b gains
  // only "out" although "in" was mixed, and c was not selected.
  expect(read('labels').map((ids) => ids.toSorted())).toEqual([['in', 'out'], ['out'], []]);
});

test('a label added to a task elsewhere while the picker is open is kept on save', async () => {
  const { read, sync } = await select('bc');
  await click('Apply tags');
  const dialog = await screen.findByRole('dialog');
  await userEvent.click(within(dialog).getByText('out'));
  const task = sync.read().task.get('b');
  // Gives b the label "in" behind the open picker. act lets the page render the change before Save
  // is clicked.
  act(() => sync.update({ task: task ? [task.set('labels', ['in']).set('dirty', 1)] : [] }));
  await click('Save', dialog);
  // Saving must add "out" to what b has by now. Writing back the labels it had when the picker
  // opened would lose "in".
  expect(read('labels').map((ids) => ids.toSorted())).toEqual([['in'], ['in', 'out'], ['out']]);
});

test('a reminder preset sets the due date of the selected tasks', async () => {
  const { read } = await select('bc');
  await click('Add a reminder');
  // The pattern fixes only the start of the name, so any text after "Tomorrow" on the button
  // doesn't matter.
  await click(/^Tomorrow/, await screen.findByRole('dialog'));
  const [a, b, c] = read('dueDate');
  expect(a).toBeFalsy();
  expect(b).toBe(c);
  // The clock stands at 10:00 on the 10th, so the preset gives the 11th at 9:00 local time.
  expect(b).toBe(new Date(2027, 2, 11, 9).getTime());
});
