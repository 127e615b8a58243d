/*
 * Runs the board's menu, its dialogs and the filter menu in a real browser against a simulated
 * service. Each test renders a board from team records, acts through the mouse or keyboard, and
 * then checks the page, the requests or the local store. Entries in routes replace the service's
 * answer for a path, and deleting an entry brings back the normal answer. Results that arrive
 * after a request are awaited with expect.element or expect.poll.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import {
  chooseMoreOption,
  clickMenuItem,
  refuse,
  renderWithService,
} from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';

/**
 * Returns a locator that is evaluated when used, so it can be created before the switch is on the
 * page.
 */
const toggle = (name: string) => page.getByRole('switch', { name });
const dialog = page.getByRole('dialog');

test('a viewer is not offered to import, copy or archive, and gets the focus back from a dialog', async () => {
  await renderWithService(createTeamRecords({ level: BoardPermissionLevel.VIEWER }), 'Plan');
  // Kept as an element rather than a locator, because the end of the test checks that the focus
  // returns to this very button.
  const menuButton = document.querySelector<HTMLElement>('.TasksToolBar [aria-label="More options"]');
  menuButton?.focus();
  await userEvent.keyboard('{Enter}');
  // Waits until the menu is open and its first item has the focus; the list read below and the
  // arrow keys depend on both.
  await expect.element(button('Activity')).toHaveFocus();
  const items = [...document.querySelectorAll('.MoreMenuBoard [role="button"]')];
  expect(items.map(({ textContent }) => textContent)).toEqual([
    'Activity',
    'Notifications',
    'Sections',
    'Tags',
    'Custom fields',
    'Multi-select',
    // A viewer sees the address, but can't turn it on or off.
    'Email to board',
    'Print & Export',
    // Explains that only admins can edit forms.
    'Forms',
    'Leave board',
  ]);
  // One step down from "Activity" is "Notifications", the second item of the list above.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await expect.element(toggle('When task is archived')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  // The item that opened the dialog went away with the menu, so the focus has to go back to the
  // button that opened the menu.
  await expect.element(menuButton).toHaveFocus();
});

test('the only admin is told why they cannot leave, with the mouse and the keyboard', async () => {
  const ada = {
    publicUserId: 'ada',
    name: 'Ada',
    email: 'ada@example.com',
    permissionLevel: BoardPermissionLevel.ADMIN,
  };
  await renderWithService(createTeamRecords({ board: { members: { ada } } }), 'Plan');
  document.querySelector<HTMLElement>('.TasksToolBar [aria-label="More options"]')?.focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Activity')).toHaveFocus();
  // From the first item the focus wraps round to the last one, "Archive board", and then moves up
  // to "Leave board".
  await userEvent.keyboard('{ArrowUp}{ArrowUp}');
  // A disabled item still takes the focus; otherwise keyboard users could never reach the reason.
  await expect.element(button('Leave board')).toHaveFocus();
  const reason = page.getByText(/You are the sole admin of this board/);
  await expect.element(reason).toBeVisible();
  // Enter must have no effect on the disabled item. The menu stays open, ArrowUp moves the focus
  // away and hides the reason, and the hover below then brings it back.
  await userEvent.keyboard('{Enter}{ArrowUp}');
  await expect.element(reason).not.toBeInTheDocument();
  await button('Leave board').hover();
  await expect.element(reason).toBeVisible();
});

test('overdue notifications need an email interval, and a refused save keeps the choices', async () => {
  const { routes, getRequests, read } = await renderWithService(createTeamRecords(), 'Plan');
  await chooseMoreOption('Notifications');
  // Nothing is chosen yet, so there is no config to save.
  await expect.element(button('Save')).toBeDisabled();
  // Turning on one notification yields a config, which also enables the interval menu used in the
  // next step.
  await toggle('When a task is overdue*').click();
  await button('Notification preferences: Daily Email').click();
  await button('Instant update').click();
  // Overdue notifications exist only with an email interval, so the instant one has switched this
  // off again and the config is empty once more.
  await expect.element(toggle('When a task is overdue*')).not.toBeChecked();

  // The menu stays open between the two clicks, and Escape then closes just the menu, not the
  // dialog.
  await button('When a task moves into a section: Select').click();
  await clickMenuItem('Doing');
  await clickMenuItem('To do');
  await userEvent.keyboard('{Escape}');
  routes[SERVICE_PATHS.subscribeBoardActivity] = refuse;
  await button('Save').click();
  await expect.element(page.getByText('Please try again')).toBeVisible();
  // From here the service accepts the request again. The second save follows without any new
  // choice, which shows that the refused one kept the draft.
  delete routes[SERVICE_PATHS.subscribeBoardActivity];
  await button('Save').click();
  await expect.element(dialog).not.toBeInTheDocument();

  // The ids are in the order in which they were clicked. The overdue type is absent although it
  // was on for a while.
  const updateTypeConfig = { card_moved_sections: { sectionIds: ['doing', 'todo'] } };
  const config = { notificationInterval: 'immediate', updateTypeConfig };
  // Looks at the last request, because the refused attempt went to the same path.
  expect(getRequests(SERVICE_PATHS.subscribeBoardActivity).at(-1)).toEqual({ boardId: 'plan', config });
  await chooseMoreOption('Notifications');
  // The reopened dialog reads the stored settings, and two sections show as "Multiple".
  await expect.element(button('When a task moves into a section: Multiple')).toBeVisible();
  await button('Reset').click();
  await expect.poll(() => read().board.get('plan')?.activityNotificationConfig).toBeNull();
});

test('saving privacy and permissions keeps other overrides, and locks the dialog until both are saved', async () => {
  // MEMBER: false makes the delete switch start as on. The VIEWER entry isn't touched by the
  // dialog and has to survive the save.
  const customPermissions = { delete_card: { MEMBER: false, VIEWER: true } };
  const { routes, read } = await renderWithService(
    createTeamRecords({ board: { customPermissions } }),
    'Plan',
  );
  // Replaced by the resolver of the pending promise when the request arrives, so the test decides
  // when the permissions are saved.
  let respond = () => {};
  routes['/me/boards/custom_permissions'] = () => new Promise<void>((resolve) => (respond = resolve));
  await chooseMoreOption('Privacy & Permissions');
  await expect.element(button('Save')).toBeDisabled();
  await toggle('Only admins can delete tasks').click();
  await toggle('Make private').click();
  await button('Save').click();

  // The privacy is already stored while the permissions request still hangs, which is the state in
  // which the dialog must stay locked.
  await expect.poll(() => read().board.get('plan')?.isPrivate).toBe(true);
  // Escape must not close the dialog now; the Cancel button checked next is still there, but
  // disabled.
  await userEvent.keyboard('{Escape}');
  await expect.element(button('Cancel')).toBeDisabled();
  await expect.element(toggle('Only admins can delete tasks')).not.toBeChecked();
  respond();
  await expect.element(dialog).not.toBeInTheDocument();
  // Only MEMBER went from false to true; VIEWER keeps its earlier value.
  expect(read().board.get('plan')?.customPermissions).toEqual({
    delete_card: { MEMBER: true, VIEWER: true },
  });
});

test.each([
  ['Keep link', 'https://velmo.example/plan'],
  ['Turn off link', null],
])('a board that becomes private asks about its public link: %s', async (answer, expected) => {
  const board = { publicViewUrl: 'https://velmo.example/plan' };
  const { read } = await renderWithService(createTeamRecords({ board }), 'Plan');
  await chooseMoreOption('Privacy & Permissions');
  await toggle('Make private').click();
  await button('Save').click();
  await expect.element(page.getByText('Anyone with the link can still read this board')).toBeVisible();
  // Closes the question alone. The settings dialog stays open and nothing has been saved, so the
  // board is still not private.
  await userEvent.keyboard('{Escape}');
  await expect.element(button(answer)).not.toBeInTheDocument();
  expect(read().board.get('plan')?.isPrivate).toBe(false);

  // Saving again asks again, since the cancelled question left no answer behind.
  await button('Save').click();
  await button(answer).click();
  await expect.element(dialog).not.toBeInTheDocument();
  // Both answers make the board private; they differ only in whether the address stays or becomes
  // null.
  expect(read().board.get('plan')).toMatchObject({ isPrivate: true, publicViewUrl: expected });
});

test('the question about the public link closes when another admin changes the settings meanwhile', async () => {
  const board = { publicViewUrl: 'https://velmo.example/plan' };
  const { desktop, read } = await renderWithService(createTeamRecords({ board }), 'Plan');
  await chooseMoreOption('Privacy & Permissions');
  await toggle('Make private').click();
  await button('Save').click();
  await expect.element(button('Keep link')).toBeVisible();
  const customPermissions = { archive_card: { MEMBER: false } };
  // expect.unreachable throws, so the test fails here if the board is missing, and the record is
  // defined for the lines below.
  const stored = read().board.get('plan') ?? expect.unreachable();
  // Delivers the changed board as if it came from a sync; act applies the resulting React updates
  // before the checks.
  act(() => desktop.receive({ board: [{ ...stored, customPermissions }] }));
  // Its buttons would now close the dialog without making the board private.
  await expect.element(button('Keep link')).not.toBeInTheDocument();
  // The settings dialog is still open, but the unsaved choice has given way to the newly received
  // settings.
  await expect.element(toggle('Make private')).not.toBeChecked();
});

test('a board that could not be archived offline says so, and is left once it is archived', async () => {
  const { routes } = await renderWithService(createTeamRecords(), 'Plan');
  // Browsers reject a fetch with a TypeError when the network fails, unlike a refusal, which
  // arrives as a response.
  routes['/me/boards/archive'] = () => Promise.reject(new TypeError('Failed to fetch'));
  await chooseMoreOption('Archive board');
  // Searches inside the dialog, so that no button elsewhere on the page can match the name.
  await dialog.getByRole('button', { name: 'Archive' }).click();
  await expect.element(page.getByText(/offline/)).toBeVisible();
  delete routes['/me/boards/archive'];
  await dialog.getByRole('button', { name: 'Archive' }).click();
  await expect.element(page.getByRole('heading', { level: 1, name: 'All my tasks' })).toBeVisible();
});

test('the filter menu combines assignees and tags, and counts the active filters', async () => {
  // Each of the other two cards fails exactly one filter: "Tagged" belongs to Bob but has a tag,
  // and "Mine" has no tag but belongs to Ada. Only "Match" passes both, so the result shows that
  // the filters are combined with "and".
  const cards = [
    { id: 'Match', owners: ['bob'] },
    { id: 'Tagged', owners: ['bob'], tags: ['red'] },
    { id: 'Mine', owners: ['ada'] },
  ];
  await renderWithService(createTeamRecords({ cards }), 'Plan');
  await button('Filter').click();
  await button('Assignees').click();
  await clickMenuItem('Bob');
  await button('Tags').click();
  await button('Untagged').click();
  await expect.element(button('Filter (2)')).toBeVisible();
  // query returns null for a card that isn't on the page, so this collects the ids of the visible
  // cards and repeats until the filtering is done.
  await expect
    .poll(() => cards.filter(({ id }) => button(id).query()).map(({ id }) => id))
    .toEqual(['Match']);
});
