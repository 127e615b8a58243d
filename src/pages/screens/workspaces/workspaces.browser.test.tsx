import { act, screen, within } from '@testing-library/react';
import axe from 'axe-core';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { waitForAnimations } from '../../../../test/pages/renderApplication';
import { refuse, renderWithService } from '../../../../test/pages/renderWithService';
import { SERVICE_PATHS as PATHS } from '../../../model/config/servicePaths';
import { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { SpaceRecord } from '../../../model/records/SpaceRecord';

const category = [{ id: 'home', name: 'Home', isDefault: true }];
const person = <Level,>(id: string, name: string, permissionLevel: Level) => ({
  publicUserId: id,
  email: `${id}@example.com`,
  name,
  permissionLevel,
});
const ada = person('ada', 'Ada', WorkspacePermissionLevel.ADMIN);
const bob = person('bob', 'Bob Stone', WorkspacePermissionLevel.MEMBER);
const spacePermissions = ['create_board', 'invite_member'];

const TEMPLATE = { id: 'plan', tags: [], localizedData: { en: { title: 'Plan', desc: '', keywords: [] } } };

const loseConnection = () => Promise.reject(new TypeError('Failed to fetch'));

const row = (name: string) => page.getByRole('listitem').filter({ hasText: name });
const emailField = page.getByPlaceholder('Add emails');
const waitForNoDialog = () => expect.poll(() => screen.queryAllByRole('dialog')).toEqual([]);

async function expectNoViolations(): Promise<void> {
  await waitForAnimations();
  const { violations } = await axe.run(screen.getAllByRole('dialog'));
  expect(violations.map(({ id }) => id)).toEqual([]);
}

async function openWizard() {
  const { routes, getRequests } = await renderWithService({ category, user: [{ id: 'ada' }] }, 'Home');
  const lastBody = (path: string) => getRequests(path).at(-1) as Record<string, unknown>;
  const createSpace = vi.fn<() => unknown>(() => ({
    ...lastBody(PATHS.createSpace),
    spacePermissions,
    members: { ada },
  }));
  const addMembers = vi.fn<() => unknown>(() => ({ ada, bob }));
  routes[PATHS.createSpace] = createSpace;
  routes[PATHS.addSpaceMembers] = addMembers;
  routes[PATHS.boardTemplates] = () => ({ tags: [], templates: [TEMPLATE] });
  routes[PATHS.createBoard] = () => ({ ...lastBody(PATHS.createBoard), members: {} });
  routes[PATHS.createBoardsFromTemplates] = () => {
    const { spaceId } = lastBody(PATHS.createBoardsFromTemplates);
    return {
      boards: [{ id: 'projects', spaceId, name: 'Projects' }],
      groceryBoard: [{ id: 'shop', spaceId, name: 'Grocery List' }],
      sections: [],
      cards: [],
      tags: [],
    };
  };
  await button('Try it').click();
  await expect.element(page.getByRole('radio', { name: /For Teams/ })).toHaveFocus();
  return { createSpace, addMembers, routes, getRequests };
}

test('the team wizard keeps what was typed through failures and ends on the new board', async () => {
  const { createSpace, addMembers, getRequests } = await openWizard();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByPlaceholder('Add a workspace name')).toHaveFocus();
  createSpace.mockImplementationOnce(loseConnection);
  await userEvent.keyboard(' {Enter}Kiln {Enter}');
  await expect.element(page.getByText('You’re offline')).toBeVisible();
  await userEvent.keyboard('{Enter}');

  await expect.element(emailField).toHaveFocus();
  const [first, second] = getRequests(PATHS.createSpace) as { id: string }[];
  expect(second).toEqual({ ...first, name: 'Kiln' });
  // The wizard can't be dismissed any more, and an address that is still in the field is sent too.
  await userEvent.keyboard('{Escape}bob@example.com');
  addMembers.mockImplementationOnce(loseConnection);
  await button('Add to workspace').click();
  await expect.element(page.getByText('You’re offline')).toBeVisible();
  await expectNoViolations();
  await button('Add to workspace').click();

  await expect.element(page.getByPlaceholder('Add a board name')).toHaveFocus();
  expect(getRequests(PATHS.addSpaceMembers).at(-1)).toEqual({
    spaceId: first?.id,
    members: [{ memberEmail: bob.email, permission: 'MEMBER' }],
  });
  await userEvent.keyboard('Launch{Enter}');
  await button('Create a blank board').click();
  await waitForNoDialog();
  await expect.element(page.getByRole('link', { name: 'Launch' })).toHaveAttribute('aria-current', 'page');
});

test('the wizard can be left if the templates fail to load', async () => {
  const { routes } = await openWizard();
  routes[PATHS.boardTemplates] = refuse;
  await userEvent.keyboard('{Enter}');
  await page.getByPlaceholder('Add a workspace name').fill('Kiln');
  await button('Create').click();
  await button('Skip for now').click();
  await page.getByPlaceholder('Add a board name').fill('Launch');
  await button('Create').click();
  const close = page.getByRole('dialog').getByRole('button', { name: 'Close' });
  // It is outside the dialog until the dialog has grown.
  await expect.element(close).toBeInViewport({ ratio: 1 });
  await close.click();
  await waitForNoDialog();
});

test('the family wizard invites each valid address once and ends on the shared grocery list', async () => {
  const { routes, getRequests } = await openWizard();
  const createBoards = routes[PATHS.createBoardsFromTemplates] ?? refuse;
  await userEvent.keyboard('{ArrowLeft}{Enter}');
  await expect.element(page.getByPlaceholder('Family space name')).toHaveFocus();
  await userEvent.keyboard(' {Enter}');
  await expect.element(page.getByLabelText('Family member 1')).toHaveFocus();
  await userEvent.keyboard('Bob@example.com {Tab}bob');
  await expect.element(button('Continue')).toBeDisabled();
  routes[PATHS.createBoardsFromTemplates] = refuse;
  await userEvent.keyboard('@example.com{Enter}');
  await expect.element(page.getByLabelText('Family member 3')).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('An error occurred')).toBeVisible();
  routes[PATHS.createBoardsFromTemplates] = createBoards;
  await userEvent.keyboard('{Enter}');
  await waitForNoDialog();
  await expect
    .element(page.getByRole('link', { name: 'Grocery List' }))
    .toHaveAttribute('aria-current', 'page');
  await expect.element(page.getByRole('combobox', { name: 'Add an item' })).toHaveFocus();
  // The service recognises a repeated request by the IDs of its boards.
  const [attempt, retry] = getRequests(PATHS.createBoardsFromTemplates);
  expect(retry).toEqual(attempt);
  expect([
    ...[PATHS.createSpace, PATHS.addSpaceMembers].map((path) => getRequests(path)[0]),
    retry,
  ]).toMatchObject([
    { name: 'Family', spaceType: 'FAMILY' },
    { members: [{ memberEmail: 'bob@example.com' }] },
    { groceryBoards: [{ name: 'Grocery List' }], members: [{ memberPuid: 'ada' }, { memberPuid: 'bob' }] },
  ]);
});

async function chooseManageWorkspace(): Promise<void> {
  await page.getByRole('region', { name: 'Kiln' }).getByRole('button', { name: 'More options' }).click();
  await button('Manage workspace').click();
  await expect.element(row('Bob Stone')).toBeVisible();
}

const KILN = { id: 'kiln', name: 'Kiln', spacePermissions, members: { ada, bob } };

async function openManagement(boards: object = {}) {
  const { routes, getRequests, desktop } = await renderWithService(
    {
      category,
      user: [{ id: 'ada', currentUserSpaces: ['kiln', 'wheel'] }],
      space: [KILN, { id: 'wheel', name: 'Wheel', spacePermissions, members: { ada } }],
    },
    'Home',
  );
  routes[PATHS.spaceBoards] = () => ({ board: [], groceryBoard: [], ...boards });
  routes[PATHS.spaceInviteUrl] = () => ({ url: 'https://service.example/invite' });
  routes[PATHS.removeSpaceMembers] = () => ({ ada });
  await chooseManageWorkspace();
  await expect.element(page.getByPlaceholder('Search by name or email')).toHaveFocus();
  return { routes, getRequests, desktop };
}

test('Escape returns the focus to the menu from which the mouse opened the dialog', async () => {
  await openManagement();
  await userEvent.keyboard('{Escape}');
  const menuButton = page.getByRole('region', { name: 'Kiln' }).getByRole('button', { name: 'More options' });
  await expect.element(menuButton).toHaveFocus();
});

test('"Add members" begins in the field for invitations', async () => {
  await openManagement();
  await userEvent.keyboard('{Escape}');
  await waitForNoDialog();
  await page.getByRole('region', { name: 'Kiln' }).getByRole('button', { name: 'More options' }).click();
  await button('Add members').click();
  await expect.element(emailField).toHaveFocus();
  await userEvent.keyboard('cleo@example.com{Enter}');
  await button('Invite').click();
  await expect.element(row('cleo@example.com')).toHaveTextContent('Will be invited when you save');
});

test('an address that was typed into the search can be invited, even with a space behind it', async () => {
  await openManagement();
  await userEvent.keyboard('cleo@example.com ');
  await expect.element(button('Add to workspace')).toBeEnabled();
  await userEvent.keyboard('{Enter}');
  await expect.element(row('cleo@example.com')).toHaveTextContent('Will be invited when you save');
});

test('saving while offline keeps the invitations, and the keyboard can discard them', async () => {
  const { routes, getRequests } = await openManagement();
  await emailField.fill('cleo@example.com');
  await button('Invite').click();
  routes[PATHS.addSpaceMembers] = loseConnection;
  await button('Save').click();
  await expect.element(page.getByText('You’re offline')).toBeVisible();
  await expect.element(row('cleo@example.com')).toHaveTextContent('Will be invited when you save');

  await userEvent.keyboard('{Escape}');
  const prompt = page.getByRole('article').filter({ hasText: 'You have unsaved changes' });
  await expect.element(prompt.getByRole('button', { name: 'Save' })).toHaveFocus();
  await userEvent.keyboard('{Tab}{Enter}');
  await waitForNoDialog();
  expect(getRequests(PATHS.addSpaceMembers)).toHaveLength(1);
});

test.each(['{Enter}{Escape}', '{Escape}'])(
  'an address that was typed without clicking "Invite" is invited on saving, and not forgotten on closing: %s',
  async (keys) => {
    const { routes, getRequests } = await openManagement();
    routes[PATHS.addSpaceMembers] = () => ({ ada });
    await emailField.click();
    await userEvent.keyboard(`cleo@example.com${keys}`);
    const prompt = page.getByRole('article').filter({ hasText: 'You have unsaved changes' });
    await prompt.getByRole('button', { name: 'Save' }).click();
    await waitForNoDialog();
    expect(getRequests(PATHS.addSpaceMembers)).toMatchObject([
      { members: [{ memberEmail: 'cleo@example.com' }] },
    ]);
  },
);

test('a late response to the saved changes leaves a dialog open that was opened since', async () => {
  const { routes } = await openManagement();
  await emailField.fill('cleo@example.com');
  await button('Invite').click();
  let respond = (_members: object) => {};
  routes[PATHS.addSpaceMembers] = () =>
    new Promise((resolve) => {
      respond = resolve;
    });
  await button('Save').click();
  await userEvent.keyboard('{Escape}');
  await button('Discard').click();
  await waitForNoDialog();

  await chooseManageWorkspace();
  const cleo = person('cleo', 'Cleo', WorkspacePermissionLevel.MEMBER);
  respond({ ada, bob, cleo });
  await expect.element(row('Cleo')).toBeVisible();
  await emailField.fill('dina@example.com');
  await button('Invite').click();
  await expect.element(row('dina@example.com')).toBeVisible();
});

test("a member is removed only after their boards have been handed over, and the only admin can't leave", async () => {
  const members = { bob: person('bob', 'Bob Stone', 'ADMIN') };
  const { getRequests } = await openManagement({
    board: [
      { id: 'glazes', name: 'Glazes', spaceId: 'kiln', members },
      { id: 'shared', name: 'Shared', spaceId: 'kiln', members: { ...members, ada } },
    ],
    groceryBoard: [{ id: 'snacks', name: 'Snacks', spaceId: 'kiln', members }],
  });
  await row('Ada').getByRole('button', { name: 'Admin' }).click();
  await button('Leave').click();
  await expect.element(row('Ada').getByRole('button', { name: 'Leave' })).toBeDisabled();
  await expectNoViolations();
  await userEvent.keyboard('{Escape}');
  await expect.element(row('Ada').getByRole('button', { name: 'Admin' })).toHaveFocus();
  await expect.element(button('Stay')).not.toBeInTheDocument();

  await row('Bob Stone').getByRole('button', { name: 'Member' }).click();
  await button('Remove').click();
  await row('Bob Stone').getByRole('button', { name: 'Remove' }).click();
  await button('Select admin').click();
  await button('Assign as admin').click();
  await expect.element(row('Glazes')).not.toBeInTheDocument();
  await button('Archive board').click();
  await button('Archive').click();

  await expect.element(row('Bob Stone')).not.toBeInTheDocument();
  await button('Save').click();
  await waitForNoDialog();
  expect(
    [PATHS.addBoardMembers, PATHS.archiveGroceryBoard, PATHS.removeSpaceMembers].flatMap(getRequests),
  ).toMatchObject([
    { boardId: 'glazes', members: [{ memberPuid: 'ada', permission: 'ADMIN' }] },
    { groceryBoardId: 'snacks' },
    { members: [{ memberPuid: 'bob' }] },
  ]);
});

test('the only admin can choose another one and leave at once', async () => {
  const { routes, getRequests } = await openManagement();
  const order: string[] = [];
  routes[PATHS.updateSpaceMembers] = () => {
    order.push('update');
    return { ada, bob: { ...bob, permissionLevel: 'ADMIN' } };
  };
  routes[PATHS.leaveSpace] = () => {
    order.push('leave');
    return {};
  };
  await row('Bob Stone').getByRole('button', { name: 'Member' }).click();
  await page.getByRole('button', { name: 'Admin' }).last().click();
  await row('Ada').getByRole('button', { name: 'Admin' }).click();
  await button('Leave').click();
  await row('Ada').getByRole('button', { name: 'Leave' }).click();
  await waitForNoDialog();
  expect(order).toEqual(['update', 'leave']);
  expect(getRequests(PATHS.leaveSpace)).toHaveLength(1);
});

test('the menu renames the workspace, and a double click on the confirmation deletes it once', async () => {
  const { getRequests } = await openManagement();
  const menu = page.getByRole('dialog').getByRole('button', { name: 'More options' });
  await menu.click();
  await button('Rename workspace').click();
  await page.getByPlaceholder('Workspace name').fill('Wheel');
  await userEvent.keyboard('{Enter}');
  await expect
    .poll(() => within(screen.getByRole('dialog')).queryByRole('heading', { name: 'Wheel' }))
    .not.toBeNull();

  await menu.click();
  await button('Delete workspace').click();
  await button('Delete Workspace').dblClick();
  await waitForNoDialog();
  expect(getRequests(PATHS.deleteSpace)).toEqual([{ spaceId: 'kiln' }]);
});

test('the dialog closes and says why when another admin takes the right to manage the workspace away', async () => {
  const { desktop } = await openManagement();
  const members = { ada: person('ada', 'Ada', WorkspacePermissionLevel.MEMBER), bob };
  act(() => desktop.receive({ space: [SpaceRecord.create({ ...KILN, members })] }));
  await expect.element(page.getByText('You can no longer edit Kiln')).toBeVisible();
  await waitForNoDialog();
});
