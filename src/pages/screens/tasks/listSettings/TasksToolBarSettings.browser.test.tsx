/*
 * Runs the "More options" menu of a list in a real browser, against a store filled with the
 * fixtures below. `openMenu` renders the route and opens the menu; each test then clicks through
 * an action and checks the store, the path or the printed page.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { cleanup, render, screen, waitFor, within } from '@testing-library/react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { findPrintedPage } from '../../../../../test/pages/findPrintedPage';
import { TaskAlertType } from '../../../../model/enums/TaskAlertType';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { TaskAlertRecord } from '../../../../model/records/TaskAlertRecord';
import { TasksRouteWrapper } from '../TasksRouteWrapper';

// Unmounts the tree after each test, so that queries by role don't find buttons of the previous
// one.
afterEach(cleanup);

/**
 * House starts as the default list. Old is deleted and Shop is a grocery list, so Garden is the
 * only other list that can become the default.
 */
const LISTS = [
  { id: 'house', name: 'House', position: '8000', isDefault: true },
  { id: 'garden', name: 'Garden', position: '9000' },
  { id: 'old', name: 'Old', position: 'a000', isDeleted: 1 },
  { id: 'shop', name: 'Shop', position: 'b000', isGroceryList: true },
] as const;

/**
 * Garden holds a task with a reminder and markup in its title, a checked task, and a sub-task of
 * the first. House has one task, which shows whether an action spills over to other lists.
 */
const TASKS = [
  {
    id: 'a',
    title: '<b>Rake</b>',
    categoryId: 'garden',
    position: '8000',
    dueDate: new Date(2030, 0, 4, 15, 30).getTime(),
    alert: TaskAlertRecord.create({ type: TaskAlertType.OFFSET }),
  },
  { id: 'b', title: 'Dig', categoryId: 'garden', position: '9000', status: TaskStatus.CHECKED },
  { id: 'c', title: 'Find it', categoryId: 'garden', position: '8000', parentGlobalTaskId: 'a' },
  { id: 'd', title: 'Dust', categoryId: 'house', position: '8000' },
];

const click = async (name: string) => userEvent.click(await screen.findByRole('button', { name }));
/** The task pane, which loads lazily and can appear at any moment, has an icon button of the same name. */
const archiveItem = page.getByRole('button', { name: 'Archive', exact: true }).filter({ hasText: 'Archive' });

/**
 * Returns functions instead of values, so that tests see the path and the store as they are after
 * their clicks.
 */
async function openMenu(listId: string, lists: readonly (typeof LISTS)[number][] = LISTS) {
  const { wrapper, sync } = await createStoreWrapper({ category: lists, task: TASKS });
  const router = createMemoryRouter(
    [
      { path: '/tasks/lists/:categoryId', element: <TasksRouteWrapper /> },
      { path: '*', element: 'Elsewhere' },
    ],
    { initialEntries: [`/tasks/lists/${listId}`] },
  );
  render(<RouterProvider router={router} />, { wrapper });
  await page.getByRole('button', { name: 'More options' }).first().click();
  return { getPath: () => router.state.location.pathname, read: () => sync.read() };
}

test('archiving a list archives its tasks and navigates away', async () => {
  const { read, getPath } = await openMenu('garden');
  await archiveItem.click();
  await click('Yes');
  expect(read().category.get('garden')?.isDeleted).toBe(1);
  // The first three tasks belong to Garden and all become DONE, including the checked one and the
  // sub-task. The last one is in House and stays unchecked.
  expect([...read().task.values()].map(({ status }) => status)).toEqual([
    TaskStatus.DONE,
    TaskStatus.DONE,
    TaskStatus.DONE,
    TaskStatus.UNCHECKED,
  ]);
  // The catch-all route renders this text, so it shows that navigation has left the list routes
  // before the path is checked.
  await screen.findByText('Elsewhere');
  expect(getPath()).toBe('/myday');
});

test('the default list is archived only after a new default is chosen', async () => {
  const { read, getPath } = await openMenu('house');
  await archiveItem.click();
  await click('Yes');
  const picker = (await screen.findByRole('button', { name: 'Garden' })).parentElement as HTMLElement;
  // One button means that House itself, the deleted list and the grocery list are not offered.
  expect(within(picker).getAllByRole('button')).toHaveLength(1);
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Garden' })).toBeNull());
  // Confirming alone changes nothing: with the picker dismissed, the list is still there.
  expect(read().category.get('house')?.isDeleted).toBe(0);

  // The confirmation can be accepted again without reopening the menu.
  await click('Yes');
  await click('Garden');
  expect(read().category.get('house')?.isDeleted).toBe(1);
  expect(read().category.get('garden')?.isDefault).toBe(true);
  // Dig is a task of Garden, so its button proves that the new default list is on screen.
  await screen.findByRole('button', { name: 'Dig' });
  expect(getPath()).toBe('/tasks/lists/garden');
});

test('the only list that can be the default cannot be archived', async () => {
  // House and Shop only: a grocery list can't take over as the default, so House has no successor.
  await openMenu('house', [LISTS[0], LISTS[3]]);
  expect(archiveItem.element().ariaDisabled).toBe('true');
});

test('converting a grocery list makes it a regular list and hides the menu item', async () => {
  const { read } = await openMenu('shop');
  await click('Convert to regular list');
  await click('Yes');
  expect(read().category.get('shop')?.isGroceryList).toBe(false);
  expect(screen.queryByRole('button', { name: 'Convert to regular list' })).toBeNull();
});

test('printing includes unchecked tasks with their reminders and sub-tasks, and escapes HTML in titles', async () => {
  await openMenu('garden');
  await click('Print');
  // Collects the page title, group titles, task titles and reminders in document order. The
  // checked task Dig is missing, and no group title appears because it would repeat "Garden".
  // Seeing the literal tags in the text proves that the title was escaped.
  const lines = (await findPrintedPage()).querySelectorAll('h1, h2, bdi, small');
  expect([...lines].map((line) => line.textContent)).toEqual([
    'Garden',
    '<b>Rake</b>',
    'Fri Jan 04, 2030, 3:30PM',
    'Find it',
  ]);
  // The menu closes by itself once printing has ended.
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Print' })).toBeNull());
});
