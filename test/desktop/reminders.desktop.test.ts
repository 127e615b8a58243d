import { expect, test } from 'vitest';
import { createTestAccount } from '../app/startApplication';
import { expectActive, expectWindows, MAIN, startDesktop, startOnDesktop } from './startDesktop';

const MINUTE = 60_000;

test('a reminder rings while the window is closed, rings again after a snooze, and a click opens its task', async () => {
  const desktop = await startDesktop();
  const account = await createTestAccount();
  const { device } = account;
  await device.pull();
  const categoryId = device.all('category')[0]?.id;
  const dueDate = Date.now() + 10 * MINUTE;
  await device.push({
    task: [
      // This overdue task comes first in the list, so it is the one that the window opens by itself.
      { id: 'rent', title: 'Pay the rent', categoryId, dueDate: Date.now() - 60 * MINUTE },
      { id: 'dentist', title: 'Call the dentist', categoryId, dueDate, alert: { type: 'OFFSET', offset: 0 } },
    ],
  });
  const { application, window } = await startOnDesktop(desktop, { account });
  const { page, desktop: driver } = application;
  const details = page.getByRole('region', { name: 'Details' }).getByText('Call the dentist');
  const expectNotifications = (count: number) => expect.poll(() => desktop.countNotifications()).toBe(count);
  await page.getByRole('button', { name: 'Call the dentist', exact: true }).waitFor();
  expect(await details.count()).toBe(0);
  await desktop.waitForTrayIcon();
  await desktop.close(window);
  await expectWindows(desktop);

  // However long the start took, the task is now due in three seconds, and a real timer must ring it.
  await driver.advanceClock(dueDate - Date.now() - 3000);
  await expectNotifications(1);
  await expectWindows(desktop);
  expect((await driver.getState()).trays[0]?.icon).toBe('badge');

  await desktop.pressNotificationButton('Snooze for 3 hours');
  await expectNotifications(0);
  await driver.advanceClock(170 * MINUTE);
  expect(await desktop.countNotifications()).toBe(0);
  await driver.advanceClock(10 * MINUTE);
  await expectNotifications(1);

  await desktop.clickNotification();
  await expectActive(desktop, MAIN);
  await details.waitFor();
});
