/*
 * Runs the whole application against a fake desktop and checks three prompts: the toasts about
 * unsaved settings, the request for a rating and the drawer with the latest changes. The tests
 * drive it through broadcasts, prepared user data or clicks, and then look at the page or at the
 * messages that the fake desktop has received.
 */
import { act, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderApplication } from '../../../../test/pages/renderApplication';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';

const DAY = 24 * 60 * 60 * 1000;
const category = [{ id: 'home', name: 'Home', isDefault: true }];

test('a failed change to the settings is reported until it is saved', async () => {
  const { desktop } = await renderApplication({ category });
  // Plays the part of the main process, which reports the state of a save by an event. The act
  // call lets React apply the update before the test goes on.
  const setStatus = (userDetailsUpdateStatus: string, hasRefusedUpdate = false) =>
    act(() =>
      desktop.broadcast(DesktopIpcAction.AUTH_EVENT, {
        eventType: 'userDetailsUpdateStatusChange',
        isLoggedIn: true,
        userDetails: desktop.userDetails,
        userDetailsUpdateStatus,
        hasRefusedUpdate,
        isNewUser: false,
      }),
    );
  setStatus('error');
  await userEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  expect(desktop.sent.filter(([command]) => command === 'retryUpdateUserDetails')).toHaveLength(1);
  // Leaving the error state removes the toast, and a new error must bring it back after the
  // waiting time.
  setStatus('loading');
  setStatus('error');
  await screen.findByText(/problem saving your changes/);
  setStatus('idle');
  await expect.poll(() => screen.queryByText(/problem saving your changes/)).toBeNull();

  // A refusal comes with an idle status, as nothing is left to save. It has its own toast, and
  // dismissing that must reach the desktop side.
  setStatus('idle', true);
  await screen.findByText(/wasn’t accepted and has been undone/);
  await userEvent.click(await screen.findByRole('button', { name: 'Dismiss' }));
  expect(desktop.dismissedRefusals).toBe(1);
});

// The columns are the installer, the days since signing up, the days since the last request, with
// 0 for never, and the expected number of requests. Six days are less than a week and eight are
// more. Four months last about 120 to 123 days, so 100 days are too few and 130 are enough.
// Without an installer, nothing is asked.
test.each([
  ['mac store', 6, 0, 0],
  ['mac store', 8, 0, 1],
  ['mac store', 400, 100, 0],
  ['mac store', 400, 130, 1],
  ['', 8, 0, 0],
])('installed from "%s" %d days ago, last asked %d days ago', async (installer, created, asked, expected) => {
  // The tag must be in the document before the application starts, and is removed afterwards so
  // that the next row doesn't find it.
  const meta = Object.assign(document.createElement('meta'), { name: 'velmo-installer', content: installer });
  document.head.append(meta);
  onTestFinished(() => meta.remove());
  const requests: string[] = [];
  const { desktop } = await renderApplication(
    { category, user: [{ id: 'ada', creationDate: Date.now() - created * DAY }] },
    (fake) => {
      const { send } = fake;
      // Records the rating requests but still passes every message on, so the fake desktop behaves
      // as usual.
      fake.send = (message, ...parameters) => {
        if (message === DesktopIpcAction.RATE_US) requests.push(message);
        send.call(fake, message, ...parameters);
      };
      // Without an earlier request the timestamp stays unset, and the age of the account decides.
      if (!asked || !fake.userDetails?.webConfig) return;
      const macStoreRateUsLastInvocationTimestamp = Date.now() - asked * DAY;
      const webConfig = { ...fake.userDetails.webConfig, macStoreRateUsLastInvocationTimestamp };
      Object.assign(fake, { userDetails: { ...fake.userDetails, webConfig } });
    },
  );
  // JSON.stringify returns undefined for a message without parameters, hence the optional call.
  // Each request must save its time exactly once, or the user would be asked again.
  const saved = desktop.sent.filter(([, changes]) =>
    JSON.stringify(changes)?.includes('macStoreRateUsLastInvocationTimestamp'),
  );
  expect([requests.length, saved.length]).toEqual([expected, expected]);
});

test('Escape closes the drawer with the latest changes, even after a click into its page', async () => {
  // Stands in for the website's page, and posts the message that the drawer waits for. The time
  // and fragment that the drawer appends to the address land after the closing script tag, so they
  // don't disturb the script.
  const page = `data:text/html,<script>onkeydown=({key})=>key==='Escape'&%26parent.postMessage('close','*')</script>`;
  const url = vi.spyOn(serviceUrls, 'SETTINGS_PRODUCT_WHATS_NEW_URL', 'get').mockReturnValue(page);
  onTestFinished(() => url.mockRestore());
  await renderApplication({ category });
  await userEvent.click(screen.getByRole('button', { name: 'Ada' }));
  await userEvent.click(await screen.findByText('What’s new?'));
  const frame = await screen.findByTitle('Product Update');
  // Moves the focus into the frame, so that Escape is pressed there and not in the application's
  // window.
  await userEvent.click(frame);
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => screen.queryByTitle('Product Update')).toBeNull();
});
