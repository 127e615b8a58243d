import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { clickMenuItem, refuse, renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS as PATHS } from '../../../../model/config/servicePaths';
import { DesktopIpcAction } from '../../../../model/ipc/DesktopIpcAction';

const TEMPLATE = { id: 'plan', tags: [], localizedData: { en: { title: 'Plan', desc: '', keywords: [] } } };

async function openAddMenuItem(name: string): Promise<void> {
  await page
    .getByRole('region', { name: 'Kiln' })
    .getByRole('button', { name: 'Add new board' })
    .last()
    .click();
  await clickMenuItem(name);
}

/** Opens the template step for a new board named "Glazes", whose requests are handled by `createBoard`. */
async function startBoard(createBoard: (values: object) => unknown) {
  const rendered = await renderWithService(
    {
      category: [{ id: 'home', name: 'Home', isDefault: true }],
      user: [{ id: 'ada', currentUserSpaces: ['kiln'] }],
      space: [{ id: 'kiln', name: 'Kiln', spacePermissions: ['create_board'] }],
    },
    'Home',
  );
  const { routes, getRequests } = rendered;
  routes[PATHS.spaceBoards] = () => ({ board: [], groceryBoard: [] });
  routes[PATHS.boardTemplates] = () => ({ tags: [], templates: [TEMPLATE] });
  routes[PATHS.createBoard] = () =>
    createBoard({ ...(getRequests(PATHS.createBoard).at(-1) as object), members: {} });
  await openAddMenuItem('Create a board');
  await page.getByPlaceholder('Add a board name').fill('glazes');
  await userEvent.keyboard('{Enter}');
  await button('Create a blank board').click();
  return rendered;
}

test('a second attempt to create a board sends the same ID and opens the board', async () => {
  let respond = (): unknown => refuse();
  const { getRequests } = await startBoard((values) => respond() ?? values);
  await expect.element(page.getByText('Please try again')).toBeVisible();
  respond = () => undefined;
  await button('Create a blank board').click();
  await expect.element(page.getByRole('heading', { level: 1, name: 'Glazes' })).toBeVisible();
  const [first, second, ...others] = getRequests(PATHS.createBoard);
  expect([second, others]).toEqual([first, []]);
});

test('the templates stand below the new name, and Escape leads back to it', async () => {
  await startBoard(() => refuse());
  await expect.element(button('Create a blank board')).toBeEnabled();
  await expect.element(page.getByRole('dialog').getByText('Glazes')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByPlaceholder('Add a board name')).toHaveValue('Glazes');
});

test('the message that the user is offline disappears when they are back online', async () => {
  const { desktop } = await startBoard(() => Promise.reject(new TypeError('Failed to fetch')));
  await expect.element(page.getByText('You’re offline')).toBeVisible();
  act(() =>
    desktop.broadcast(DesktopIpcAction.SYNC_EVENT, {
      fromId: 'main',
      type: 'connectivity-change',
      event: { type: 'connectivity-change', isOnline: true, isSyncing: false, lastUpdate: 2 },
    }),
  );
  await expect.element(page.getByText('You’re offline')).not.toBeInTheDocument();
});

test('a board whose dialog was closed during the request neither opens nor closes the next dialog', async () => {
  let respond = () => {};
  await startBoard((values) => new Promise((resolve) => (respond = () => resolve(values))));
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await openAddMenuItem('Join existing boards');
  respond();
  await expect.element(page.getByRole('link', { name: 'Glazes' })).toBeInTheDocument();
  await expect.element(page.getByRole('dialog', { name: 'Browse boards' })).toBeVisible();
  await expect.element(page.getByRole('link', { name: 'Home' })).toHaveAttribute('aria-current', 'page');
});
