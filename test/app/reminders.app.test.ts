/*
 * Follows one reminder from ringing to snoozing to opening its task, all with the window closed.
 * The application's clock is advanced instead of waiting, and the state of the desktop is read
 * after each jump.
 */
import { expect, test } from 'vitest';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import { createTestAccount, startApplication } from './startApplication';

const MINUTE = 60_000;

test('a reminder rings while the window is closed, rings again after a snooze, and opens its task', async () => {
  const account = await createTestAccount();
  const { device } = account;
  await device.pull();
  // An offset of 0 makes the alert fall on the due date itself, 30 minutes after this push.
  await device.push({
    task: [
      {
        id: 'dentist',
        title: 'Call the dentist',
        categoryId: device.all('category')[0]?.id,
        dueDate: Date.now() + 30 * MINUTE,
        alert: { type: 'OFFSET', offset: 0 },
      },
    ],
  });
  const { page, desktop } = await startApplication({ account });
  await page.getByRole('button', { name: 'Call the dentist', exact: true }).waitFor();
  await desktop.closeWindow(DesktopConfig.DESKTOP_URI);
  // The clock may move just after the window has lost its focus, as the test is about a closed
  // window.
  await expect.poll(async () => (await desktop.getState()).windows[0]?.isFocused).toBe(false);

  await desktop.advanceClock(30 * MINUTE);
  const rung = await desktop.getState();
  expect(rung.notifications).toEqual([
    {
      title: 'Call the dentist',
      body: 'Here’s your reminder. Click for details',
      buttons: ['Snooze for 15 minutes', 'Snooze for 1 hour', 'Snooze for 3 hours'],
    },
  ]);
  expect(rung.trays[0]?.icon).toBe('badge');

  await desktop.pressNotificationButton('Call the dentist', 'Snooze for 1 hour');
  // The snooze lasts 60 minutes. After 50 there is still one notification, and the 10 that follow
  // bring the second.
  await desktop.advanceClock(50 * MINUTE);
  expect((await desktop.getState()).notifications).toHaveLength(1);
  await desktop.advanceClock(10 * MINUTE);
  expect((await desktop.getState()).notifications).toHaveLength(2);

  await desktop.clickNotification('Call the dentist');
  await page.getByRole('region', { name: 'Details' }).getByText('Call the dentist').waitFor();
  await expect
    .poll(() => desktop.getState())
    .toMatchObject({ windows: [{ isVisible: true }], trays: [{ icon: 'plain' }] });
});
