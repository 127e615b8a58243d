/*
 * Runs the whole application in a browser with a small set of records and drives its sidebar by
 * keyboard, pointer and drag. The tests read the result from the rendered rows, the focused
 * element, or the records and messages that the fake desktop collected. Steps that depend on hover
 * wait for animations first, and the two tests about the closing timer swap in fake timers so that
 * they need not wait for it.
 */
import { act, screen, within } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { renderApplication, waitForAnimations } from '../../../../test/pages/renderApplication';
import { TaskStatus } from '../../../model/enums/TaskStatus';

/**
 * The sidebar counts open tasks only: Household has two tasks, but the ferns are checked, so its
 * row reads "Household1". A list without open tasks shows no number.
 */
const RECORDS = {
  category: [
    { id: 'house', name: 'Household', position: '8000', isDefault: true },
    { id: 'garden', name: 'Allotment', position: '9000' },
    { id: 'work', name: 'Work', position: 'a000' },
  ],
  label: [{ id: 'errands', name: 'errands', color: '#0da5f3' }],
  task: [
    { id: 'kettle', title: 'Descale the kettle', categoryId: 'house', position: '8000' },
    {
      id: 'ferns',
      title: 'Water the ferns',
      categoryId: 'house',
      position: '9000',
      status: TaskStatus.CHECKED,
    },
  ],
};

/**
 * The text of a row is its name and count run together. An empty section gives an empty array,
 * while a missing section throws.
 */
const getRows = (section: string) =>
  within(screen.getByRole('region', { name: section }))
    .queryAllByRole('link')
    .map((link) => link.textContent);
/**
 * Limited to the sidebar's navigation, so that a link of the same name elsewhere on the page does
 * not match.
 */
const link = (name: string) => page.getByRole('navigation', { name: 'Lists' }).getByRole('link', { name });

test('rejects a blank list name and navigates to the list after creating it', async () => {
  await renderApplication(RECORDS);
  await userEvent.keyboard('{Alt>}l{/Alt}');
  await expect.element(page.getByPlaceholder('Add a list title')).toHaveFocus();
  await userEvent.keyboard('  {Enter}');
  await expect.element(button('Continue')).toBeDisabled();
  // The two spaces typed before are still in the field, so the name is trimmed at both ends to
  // become "Books".
  await userEvent.keyboard('Books {Enter}');
  await expect.element(link('Books')).toHaveAttribute('aria-current', 'page');
  // Sorted, so the test does not depend on where the new list is inserted.
  expect(getRows('My Lists').toSorted()).toEqual(['Allotment', 'Books', 'Household1', 'Work']);
});

// Both ways of submitting must end with the focus on the Add Task button, or the user's next keys
// would go nowhere useful.
test.each(['Enter', 'a click'])(
  'the first task can be typed after %s has created the list',
  async (action) => {
    await renderApplication(RECORDS);
    await link('Work').click();
    await userEvent.keyboard('{Alt>}l{/Alt}');
    await expect.element(page.getByPlaceholder('Add a list title')).toHaveFocus();
    await userEvent.keyboard('Books');
    await (action === 'Enter' ? userEvent.keyboard('{Enter}') : button('Continue').click());
    await expect.element(page.getByRole('main').getByRole('button', { name: 'Add Task' })).toHaveFocus();
  },
);

test('the close button keeps the typed list name, while Escape and creating the list clear it', async () => {
  await renderApplication(RECORDS);
  const field = page.getByPlaceholder('Add a list title');
  // Waits for the old field to go first; otherwise the focus check could pass on the dialog that
  // is still closing.
  const reopen = async () => {
    await expect.element(field).not.toBeInTheDocument();
    await userEvent.keyboard('{Alt>}l{/Alt}');
    await expect.element(field).toHaveFocus();
  };
  await reopen();
  // Each round closes with the button, finds "Books" kept, then presses the key and finds the
  // field empty. Escape goes first because Enter creates the list.
  for (const key of ['{Escape}', '{Enter}']) {
    await field.fill('Books');
    await button('Close').click();
    await reopen();
    await expect.element(field).toHaveValue('Books');
    await userEvent.keyboard(key);
    await reopen();
    await expect.element(field).toHaveValue('');
  }
});

test('a list with a long name is no wider than the others', async () => {
  const [house, ...others] = RECORDS.category;
  // Nine repeats of 12 characters, less the last space, make 107.
  const name = 'A long name '.repeat(9).trim();
  await renderApplication({ ...RECORDS, category: [{ ...house, name }, ...others] });
  await expect.element(link(name)).toBeVisible();
  const getWidth = (list: string) => link(list).element().getBoundingClientRect().width;
  expect(getWidth(name)).toBe(getWidth('My Day'));
});

test('reordering lists by dragging or by keyboard writes only the moved list', async () => {
  const { desktop } = await renderApplication(RECORDS);
  await link('Household').dropTo(link('Work'), { steps: 5 });
  await expect.poll(() => getRows('My Lists')).toEqual(['Allotment', 'Work', 'Household1']);
  // The drag did not follow the dragged row's link.
  await expect.element(link('All my tasks')).toHaveAttribute('aria-current', 'page');

  // Work is second by now, so the first press takes it to the top and the second has no place left
  // to go.
  link('Work').element().focus();
  await userEvent.keyboard('{Alt>}{ArrowUp}{ArrowUp}{/Alt}');
  await expect.poll(() => getRows('My Lists')).toEqual(['Work', 'Allotment', 'Household1']);
  await expect.element(link('Work')).toHaveFocus();
  // `toMatchObject` compares array lengths too, so a third write, or a second list within one
  // write, would fail here.
  expect(desktop.written).toMatchObject([{ category: [{ id: 'house' }] }, { category: [{ id: 'work' }] }]);
});

test('dropping a task on a tag adds the tag, and dropping it on a list moves the task', async () => {
  await renderApplication(RECORDS);
  await link('Household').click();
  await expect.element(link('Household')).toHaveAttribute('aria-current', 'page');
  const task = page.getByRole('listitem').getByText('Descale the kettle');
  await task.dropTo(link('#errands'), { steps: 5 });
  // The count after the tag's name shows that the task now carries it.
  await expect.poll(() => getRows('Tags')).toEqual(['#errands1']);
  await task.dropTo(link('Work'), { steps: 5 });
  // The only open task has left Household, so the number moves from that row to Work.
  await expect.poll(() => getRows('My Lists')).toEqual(['Household', 'Allotment', 'Work1']);
});

test('creates a tag from the sidebar', async () => {
  await renderApplication(RECORDS);
  await button('Add tag').click();
  await expect.element(page.getByRole('dialog').getByRole('textbox')).toHaveFocus();
  await userEvent.keyboard('garden{Enter}');
  await expect.poll(() => getRows('Tags').toSorted()).toEqual(['#errands', '#garden']);
});

test('hides the Tags section from members of a workspace', async () => {
  await renderApplication({
    ...RECORDS,
    user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
    space: [{ id: 'kiln', name: 'Kiln' }],
  });
  // `queryByRole` returns null for a missing section, where `getByRole` would throw.
  expect(screen.queryByRole('region', { name: 'Tags' })).toBeNull();
});

test('a collapsed section shows the number of lists and is saved in the user settings', async () => {
  const { desktop } = await renderApplication(RECORDS);
  await button('My Lists').click();
  // The region itself must remain, since `getRows` looks it up; only its links go.
  await expect.poll(() => getRows('My Lists')).toEqual([]);
  await expect.element(page.getByRole('region', { name: 'My Lists' }).getByText('3')).toBeVisible();
  expect(desktop.sent.at(-1)).toMatchObject([
    'updateUserDetails',
    { webConfig: { collapsedSidebarSections: { categories: true } } },
  ]);
});

test('a closed sidebar opens on hover and closes when the pointer leaves, unless it is locked', async () => {
  await renderApplication(RECORDS);
  const isOpen = () => !!screen.queryByRole('navigation', { name: 'Lists' });
  // A moving sidebar could slide under or away from the pointer, so each hover waits until it is
  // still.
  const hover = async (name: string | RegExp) => {
    await waitForAnimations();
    await page.getByRole('button', { name }).hover();
  };
  expect(isOpen()).toBe(true);
  await button('collapse sidebar').click();
  await expect.poll(isOpen).toBe(false);

  await hover(/^Ada/);
  await expect.poll(isOpen).toBe(true);
  await hover('Sync menu');
  await expect.poll(isOpen).toBe(false);

  await hover(/^Ada/);
  // The second click must not undo the first: the sidebar is expected to be locked at the end.
  await button('lock sidebar').dblClick();
  await waitForAnimations();
  // Moving the pointer away would start the timer that closes an unlocked sidebar.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Restores the real timers even if a step below fails, so that later tests do not inherit the
  // fake ones.
  onTestFinished(() => void vi.useRealTimers());
  await hover('Sync menu');
  // Fires a pending close timer at once, if there is one; `act` applies the state updates that
  // follow from it.
  await act(() => vi.runOnlyPendingTimersAsync());
  vi.useRealTimers();
  await waitForAnimations();
  expect(isOpen()).toBe(true);
});

test('a sidebar that opened on hover stays open while its menu has the focus', async () => {
  await renderApplication({
    ...RECORDS,
    user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
    space: [{ id: 'kiln', name: 'Kiln', spacePermissions: ['create_board'] }],
  });
  const addButton = page.getByRole('region', { name: 'Kiln' }).getByRole('button', { name: 'Add new board' });
  await button('collapse sidebar').click();
  await waitForAnimations();
  await page.getByRole('button', { name: /^Ada/ }).hover();
  await expect.element(addButton.first()).toBeVisible();
  await waitForAnimations();

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // Opened by keyboard, so the pointer does not move and the menu takes the focus.
  addButton.first().element().focus();
  await userEvent.keyboard('{Enter}');
  // The focus must be in the menu before the timers run, because that is what should keep the
  // sidebar open.
  await expect.poll(() => document.activeElement?.closest('.DropdownMenu')).toBeTruthy();
  await act(() => vi.runOnlyPendingTimersAsync());
  vi.useRealTimers();
  await waitForAnimations();
  await expect.element(addButton.first()).toBeVisible();
});

test('a shortcut that opens a view moves the focus from the sidebar into that view', async () => {
  await renderApplication(RECORDS);
  link('Household').element().focus();
  await userEvent.keyboard('{Alt>}3{/Alt}');
  await expect.poll(() => document.activeElement?.closest('main')).not.toBeNull();
  // The focused element holds the task's title, so the focus went to the view's content and not
  // just anywhere in `main`.
  expect(document.activeElement?.textContent).toContain('Descale the kettle');
});
