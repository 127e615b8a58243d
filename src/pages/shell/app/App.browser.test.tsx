import { fireEvent, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type FakeDesktop, rejectWith } from '../../../../test/pages/FakeDesktop';
import { renderApplication, startPage } from '../../../../test/pages/renderApplication';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';

const RECORDS = {
  category: [{ id: 'house', name: 'Household', position: '8000', isDefault: true }],
  task: [
    { id: 'kettle', title: 'Descale the kettle', categoryId: 'house', position: '8000' },
    { id: 'gate', title: 'Oil the gate', categoryId: 'house', position: '9000', note: 'The lower hinge' },
  ],
};

const getActiveView = () => screen.queryByRole('link', { current: 'page' })?.textContent;

function sendLink(desktop: FakeDesktop, link: Record<string, string>): void {
  desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map(Object.entries(link)));
}

test.each([
  [AuthStatusCode.NETWORK_UNAVAILABLE, /currently offline/],
  [AuthStatusCode.INTERNAL_SERVER_ERROR, /service has a problem/],
  [AuthStatusCode.UNKNOWN_ERROR, /service has a problem/],
])('a start that fails with %s says why and keeps the session', async (code, explanation) => {
  const { desktop } = await startPage(RECORDS, (desktop) => {
    desktop.userDetails = null;
    desktop.commands.refreshUserFromServer = rejectWith(code);
    vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'));
  });
  await expect.element(page.getByText(explanation)).toBeVisible();
  expect(desktop.sent).not.toContainEqual(['logout']);
});

test('a page that is reloaded during an outage opens with the details that the main process has', async () => {
  await renderApplication(RECORDS, ({ commands }) => {
    commands.refreshUserFromServer = rejectWith(AuthStatusCode.NETWORK_UNAVAILABLE);
  });
  expect(getActiveView()).toContain('All my tasks');
});

test('shows the sign-in screen when the service rejects the session', async () => {
  await startPage(RECORDS, (desktop) => {
    desktop.commands.refreshUserFromServer = rejectWith(AuthStatusCode.UNAUTHORIZED);
    desktop.commands.logout = () => desktop.signOut();
  });
  await expect.element(page.getByRole('textbox', { name: /email/ })).toBeVisible();
  expect(document.title).toBe('Sign in to Velmo');
});

test.each([
  [{}, 'My Day'],
  [{ defaultView: 'myday', defaultViewLastViewed: 'allmytasks' }, 'My Day'],
  [{ defaultView: 'next7days', defaultViewLastViewed: 'allmytasks' }, 'Next 7 days'],
  [{ defaultView: 'lastviewed', defaultViewLastViewed: 'next7days' }, 'Next 7 days'],
  [{ defaultView: 'mycalendar', defaultViewLastViewed: 'next7days' }, 'My Calendar'],
] as const)('with %o the window opens on %s', async (settings, view) => {
  await renderApplication(RECORDS, (desktop) =>
    desktop.signIn({ webConfig: UserSettingsRecord.create(settings) }),
  );
  expect(getActiveView()).toContain(view);
});

test('a deep link received during start-up overrides the default view, and later links navigate too', async () => {
  const { desktop } = await renderApplication(RECORDS, (desktop) =>
    sendLink(desktop, { action: 'openlist', listid: 'house' }),
  );
  await expect.poll(getActiveView).toContain('Household');

  sendLink(desktop, { action: 'opentask', taskid: 'gate' });
  await expect.poll(getActiveView).toContain('All my tasks');
  await expect.element(page.getByRole('textbox', { name: 'Note' })).toHaveValue('The lower hinge');
});

test.each([
  ['Next 7 days', /^Next 7 days/],
  ['Household', /^Household/],
])('the add-task shortcut reaches %s when pressed right after navigating there', async (view, name) => {
  await renderApplication(RECORDS);
  screen.getByRole('link', { name }).click();
  // Only microtasks run between the click and the key press, as on a busy machine.
  for (let turn = 0; turn < 50; turn++) await Promise.resolve();
  fireEvent.keyDown(document.body, { key: 'n', code: 'KeyN', altKey: true });

  await expect.poll(getActiveView).toContain(view);
  await expect.poll(() => (document.activeElement as HTMLElement).isContentEditable).toBe(true);
  expect(getActiveView()).toContain(view);
});

test('shortcuts switch the view, except while a field has the focus or the help modal is open', async () => {
  await renderApplication(RECORDS);
  await userEvent.keyboard('{Alt>}2{/Alt}');
  await expect.poll(getActiveView).toContain('Next 7 days');

  const help = page.getByRole('dialog', { name: 'Keyboard Shortcuts' });
  await userEvent.keyboard('{Control>}/{/Control}');
  await expect.element(help).toBeVisible();
  await userEvent.keyboard('{Alt>}3{/Alt}{Control>}/{/Control}');
  await expect.element(help).not.toBeInTheDocument();
  expect(getActiveView()).toContain('Next 7 days');

  await page.getByRole('link', { name: /^Household/ }).click();
  await userEvent.keyboard('{Alt>}n{/Alt}');
  await expect.poll(() => (document.activeElement as HTMLElement).isContentEditable).toBe(true);
  await userEvent.keyboard('{Alt>}3{/Alt}Fill the kettle{Enter}');
  // The other view would have opened by the time the task is listed.
  await expect.element(page.getByRole('button', { name: 'Fill the kettle', exact: true })).toBeVisible();
  expect(getActiveView()).toContain('Household');
});

test('a click on the sync button says that changes are kept while the service is unreachable', async () => {
  const { desktop } = await renderApplication(RECORDS);
  const changeConnectivity = (isOnline: boolean) =>
    desktop.broadcast(DesktopIpcAction.SYNC_EVENT, {
      fromId: 'main',
      type: 'connectivity-change',
      event: { type: 'connectivity-change', isSyncing: false, isOnline, lastUpdate: 1 },
      storeConfig: { lastUpdateDate: 1, clientSyncCounter: 1 },
    });
  changeConnectivity(false);
  await expect.element(page.getByTestId('app-sidebar-sync-idle')).toHaveClass('AppSidebarSync--failure');
  await page.getByRole('button', { name: 'Sync menu' }).click();
  await expect.element(page.getByText('Don’t worry, we’ll sync all of your tasks')).toBeVisible();
  changeConnectivity(true);
  await expect.element(page.getByText('Sync Failed')).not.toBeInTheDocument();
});

test('the sync button starts a sync, explains being offline, and syncs again on reconnection', async () => {
  const { desktop, fetch } = await renderApplication(RECORDS);
  const send = vi.spyOn(desktop, 'send');
  const countSyncs = () => send.mock.calls.filter(([message]) => message === DesktopIpcAction.SYNC).length;
  const button = page.getByRole('button', { name: 'Sync menu' });
  await button.click();
  expect(countSyncs()).toBe(1);

  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  onTestFinished(() => onLine.mockRestore());
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  dispatchEvent(new Event('offline'));
  await expect.element(page.getByTestId('app-sidebar-sync-idle')).toHaveClass('AppSidebarSync--failure');
  await button.click();
  await expect.element(page.getByText('Hey, you’re offline')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByText('Hey, you’re offline')).not.toBeInTheDocument();
  await button.click();
  await expect.element(page.getByText('Hey, you’re offline')).toBeVisible();
  expect(countSyncs()).toBe(1);

  onLine.mockReturnValue(true);
  dispatchEvent(new Event('online'));
  await expect.element(page.getByText('Hey, you’re offline')).not.toBeInTheDocument();
  expect(countSyncs()).toBe(2);
});
