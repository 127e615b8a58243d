/*
 * Runs the route in a browser against a store filled for the test. `openList` builds the store, a
 * router in memory and a frame around both, and returns the router and the store. The test then
 * works through the controls a user would see, and compares the rows on screen as well as the
 * records behind them.
 */
import { cleanup, render, screen, waitFor, within } from '@testing-library/react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreFrame } from '../../../test/pages/createStoreFrame';
import '../kit/tokens.css';
import '../kit/base.css';
import { TaskListRoute } from './TaskListRoute';
// Loaded with the test: the first field would be long in coming.
import './quickAdd/SmartTypeField';

afterEach(cleanup);

const LISTS = [
  { id: 'house', name: 'Household', position: '8000', isDefault: true },
  { id: 'garden', name: 'Allotment', position: '9000' },
];

type Records = Parameters<typeof createStoreFrame>[0];

/**
 * `records` is spread last, so a test that passes its own `category` replaces `LISTS` altogether.
 */
async function openList(records: Records = {}, path = '/tasks/lists/house') {
  const { wrapper: Frame, sync } = await createStoreFrame({ category: LISTS, ...records });
  const routes = ['/tasks/lists/:categoryId', '/tags/tag/:labelId'].map((path) => ({
    path,
    element: <TaskListRoute />,
    children: [{ path: 'tasks/:taskId' }],
  }));
  // The catch-all path turns a redirect away from the list into plain text instead of a routing
  // error.
  const router = createMemoryRouter([...routes, { path: '*', element: 'Elsewhere' }], {
    initialEntries: [path],
  });
  // The list draws only rows in sight, so it needs a box with a height.
  render(
    <Frame>
      <div style={{ blockSize: 800 }}>
        <RouterProvider router={router} />
      </div>
    </Frame>,
  );
  return { router, sync };
}

/**
 * Throws when there are no rows, so it can't be used to expect an empty list.
 */
const getTitles = () =>
  screen.getAllByRole('listitem').map((row) => within(row).getAllByRole('button')[0]?.textContent);

test('a task is added, checked and renamed, and the store knows it', async () => {
  const { sync } = await openList({
    task: [{ id: 'a', title: 'Milk', categoryId: 'house', position: '8000' }],
  });

  await userEvent.click(screen.getByRole('button', { name: 'Add Task' }));
  await screen.findByRole('textbox', { name: 'Add Task' });
  // The spaces around "Bread" are expected to go, and the last Enter, on an empty field, to add
  // nothing.
  await userEvent.keyboard('  Bread {Enter}Salt{Enter}{Enter}');
  await waitFor(() => expect(getTitles()).toEqual(['Salt', 'Bread', 'Milk']));

  await userEvent.click(screen.getByRole('button', { name: 'Milk' }));
  const title = within(await screen.findByRole('article')).getByRole('textbox', { name: 'Title' });
  await userEvent.fill(title, 'Oat milk');
  await userEvent.keyboard('{Enter}');
  expect(sync.read().task.get('a')?.title).toBe('Oat milk');

  const row = screen.getByRole('button', { name: 'Salt' }).closest('li') as HTMLElement;
  await userEvent.click(within(row).getByRole('checkbox'));
  await waitFor(() => expect(getTitles().slice(0, 2)).toEqual(['Bread', 'Oat milk']));
  const tasks = [...sync.read().task.values()].map(({ title, status, categoryId }) => [
    title,
    status,
    categoryId,
  ]);
  // This is the store's order, not that of the screen: "Oat milk" was there first.
  expect(tasks).toEqual([
    ['Oat milk', 'UNCHECKED', 'house'],
    ['Bread', 'UNCHECKED', 'house'],
    ['Salt', 'CHECKED', 'house'],
  ]);
});
