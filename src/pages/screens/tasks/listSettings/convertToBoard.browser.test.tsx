/*
 * Covers the ways from tasks and lists to boards: turning a task into a card, turning a list into
 * a board, and sharing a list when there is no workspace. Each test renders the app with records
 * and a simulated service whose answers can be replaced per path through `routes`. The recorded
 * requests show what the app sent.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { chooseMoreOption, refuse, renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';

/**
 * A locator looks up the element at each use, so this one can be shared by tests that open
 * different dialogs.
 */
const dialog = page.getByRole('dialog');
const team = createTeamRecords();
const task = [{ id: 'dust', title: 'Dust', categoryId: 'home', position: '8000' }];

test('a task becomes a card of the chosen section, and a retry asks for the same card', async () => {
  const { routes, getRequests, dismissToasts } = await renderWithService({ ...team, task }, 'Home');
  await page.getByRole('button', { name: 'Dust' }).first().click({ button: 'right' });
  await button('Lists').click();
  await button('Shop').click();
  // Filtering for the names that are found makes a failure show which of the two was wrongly
  // offered.
  expect(['Empty', 'News'].filter((name) => dialog.getByText(name).query())).toEqual([]);
  await button('Shelf').click();
  await dialog.getByRole('button', { name: 'Move to…' }).click();
  await button('Plan').click();
  // A board alone is not enough; the button is enabled only after a section is chosen.
  await expect.element(button('Confirm')).toBeDisabled();

  await button('Doing').click();
  // Makes the first attempt fail. Deleting the entry below lets the retry reach the service's
  // default answer.
  routes[SERVICE_PATHS.createCardFromTask] = refuse;
  await button('Confirm').click();
  await expect.element(page.getByText('An error occurred')).toBeVisible();
  dismissToasts();
  delete routes[SERVICE_PATHS.createCardFromTask];
  await button('Confirm').click();
  await button('Open task').click();
  await expect.element(page.getByRole('heading', { level: 1, name: 'Plan' })).toBeVisible();
  const [first, second] = getRequests(SERVICE_PATHS.createCardFromTask);
  expect(first).toEqual({ taskId: 'dust', sectionId: 'doing', cardId: expect.any(String) });
  // Both requests carry the same generated card ID, so a retry can't ask for a second card.
  expect(second).toEqual(first);
});

test('with one workspace, a list becomes a board after a confirmation', async () => {
  const { routes, getRequests } = await renderWithService({ ...team, task }, 'Home');
  const boards = [{ ...team.board[0], id: 'new', name: 'Home board' }];
  // The answer contains the new board, which the app then opens by its ID. Its heading shows that
  // the answer reached the store.
  routes[SERVICE_PATHS.createBoardFromCategory] = () => ({ boards, sections: [], tags: [], cards: [] });
  await chooseMoreOption('Convert to board');
  await expect.element(dialog).toHaveTextContent('Home will be converted to a board under Studio');
  await button('Yes').click();
  await expect.element(page.getByRole('heading', { level: 1, name: 'Home board' })).toBeVisible();
  expect(getRequests(SERVICE_PATHS.createBoardFromCategory)).toMatchObject([
    { categoryId: 'home', spaceId: 'studio' },
  ]);
});

test('with several workspaces, only those that allow new boards are offered', async () => {
  // The user belongs to both workspaces, but the Guild record below lists no permissions. The
  // picker therefore opens with Studio alone.
  const user = [{ id: 'ada', currentUserSpaces: ['studio', 'guild'] }];
  const { routes } = await renderWithService(
    { ...team, user, space: [...team.space, { id: 'guild', name: 'Guild' }] },
    'Home',
  );
  // A rejected fetch doesn't tell whether the service did the work, so the message asks for a
  // refresh instead of reporting a plain failure.
  routes[SERVICE_PATHS.createBoardFromCategory] = () => Promise.reject(new TypeError('Failed to fetch'));
  await chooseMoreOption('Convert to board');
  await dialog.getByRole('button', { name: 'Studio' }).click();
  expect(dialog.getByText('Guild').query()).toBeNull();
  await button('Confirm').click();
  await expect.element(page.getByText('To view the board, please refresh the page')).toBeVisible();
});

test('without a workspace, sharing a list offers to create one', async () => {
  // Only lists are supplied, so the user has no workspace to share into.
  await renderWithService({ category: team.category }, 'Home');
  await button('Share').click();
  await expect.element(dialog).toHaveTextContent('Choose the shared space that fits your needs');
});
