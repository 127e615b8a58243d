/*
 * Drives the notification queue with a mocked page whose calls fail at chosen points, and checks
 * which notifications close and what is logged.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { ChromiumPages } from '../ChromiumPages';
import type { BackgroundPage } from './BackgroundPage';
import { ChromiumNotifications } from './ChromiumNotifications';

test('a notification that cannot be shown is closed, and the next one is still shown', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => log.mockRestore());
  // The single rejection is used up first, so showing "Failed" fails and each later call resolves.
  const run = vi.fn().mockResolvedValue(undefined).mockRejectedValueOnce(new Error('The page has crashed'));
  const pages = { serveInternal() {} } as unknown as ChromiumPages;
  const notifications = ChromiumNotifications.create({ run } as unknown as BackgroundPage, pages, '');
  const closed: string[] = [];
  for (const title of ['Failed', 'Shown'])
    notifications.show({ title, body: '' }).on('close', () => closed.push(title));
  // Calls are chained, so the second one starts only after the first has failed and its
  // notification has been closed.
  await expect.poll(() => run.mock.calls.length).toBe(2);
  expect(closed).toEqual(['Failed']);
});

test('quitting reports no error if Chromium exits before its notifications are closed', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => log.mockRestore());
  let exit = () => {};
  const exited = new Promise<never>((_, reject) => {
    exit = () => reject(new Error('Chromium has exited'));
  });
  // Showing "Rent" succeeds. The later calls all get the same promise, which rejects on exit.
  const run = vi.fn().mockResolvedValueOnce(undefined).mockReturnValue(exited);
  const pages = { serveInternal() {} } as unknown as ChromiumPages;
  const notifications = ChromiumNotifications.create({ run } as unknown as BackgroundPage, pages, '');
  notifications.show({ title: 'Rent', body: '' }).close();
  notifications.show({ title: 'Dentist', body: '' });
  const closed = notifications.closeAll();
  exit();
  await closed;
  // Show and close "Rent", show "Dentist", then close the rest: a failed call doesn't stop those
  // queued behind it.
  expect(run).toHaveBeenCalledTimes(4);
  expect(log).not.toHaveBeenCalled();
});
