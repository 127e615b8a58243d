/*
 * Tests the notifications and the lock state that the shell gets through Chromium, on a real
 * display and session bus. `startShell` opens a test shell in the desktop's environment and hides
 * its window. One test follows notifications through a real daemon, and the other plays the screen
 * saver service itself.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { createTestShell, type TestShell } from '../../src/platform/chromium/testShell';
import { SessionBus } from '../../src/platform/native/linux/dbus/SessionBus';
import { startBareDesktop } from './startDesktop';
import type { TestDesktop } from './TestDesktop';

// Windows and macOS get notifications and the lock state from Chromium. That code is the same everywhere,
// so it is tested on Linux with the native desktop left out.

const SCREEN_SAVER = 'org.freedesktop.ScreenSaver';

afterEach(() => {
  vi.unstubAllEnvs();
});

async function startShell(desktop: TestDesktop): Promise<TestShell> {
  for (const [name, value] of Object.entries(desktop.environment)) vi.stubEnv(name, value);
  const testShell = createTestShell({ isHeadless: false, loadNativeDesktop: async () => undefined });
  onTestFinished(() => testShell.end());
  await testShell.shell.app.requestSingleInstanceLock();
  const window = await testShell.open('<title>Test</title>');
  window.hide();
  return testShell;
}

test('a notification reports its buttons and a click, and does not outlive the application', async () => {
  const desktop = await startBareDesktop();
  await desktop.startNotificationDaemon();
  const { shell, end } = await startShell(desktop);
  const events: string[] = [];
  // Waits for a count of exactly one, so the previous notification must be gone before the next is
  // shown.
  const show = async (title: string) => {
    const notification = shell.showNotification({ title, body: 'Now', buttons: ['Soon', 'Later'] });
    notification.on('button', (index) => events.push(`${title}: button ${index}`));
    notification.on('click', () => events.push(`${title}: click`));
    await expect.poll(() => desktop.countNotifications()).toBe(1);
    return notification;
  };
  const expectNone = () => expect.poll(() => desktop.countNotifications()).toBe(0);

  await show('Rent');
  expect(shell.notificationButtonLimit).toBe(2);
  await desktop.pressNotificationButton('Later');
  await expectNone();
  await show('Dentist');
  await desktop.clickNotification();
  // Comparing the whole list also shows that a button press isn't reported as a click as well.
  // 'Later' is the second button, hence index 1.
  await expect.poll(() => events).toEqual(['Rent: button 1', 'Dentist: click']);
  await expectNone();

  (await show('Cancelled')).close();
  await expectNone();
  await show('Left open');
  // The notification is still open here, so ending the shell has to take it away.
  await end();
  await expectNone();
});

test('locking and unlocking the screen is reported', async () => {
  const desktop = await startBareDesktop();
  const bus = await SessionBus.connect(desktop.environment);
  onTestFinished(() => bus.destroy());
  const path = `/${SCREEN_SAVER.replaceAll('.', '/')}`;
  // The method's answer and the signal both use this variable, so they can't contradict each
  // other.
  let isActive = true;
  bus.serve(path, { methods: { GetActive: () => ['b', isActive] }, getProperties: () => ({}) });
  await bus.requestName(SCREEN_SAVER);
  const { power } = (await startShell(desktop)).shell;
  // No signal has been sent yet. The state comes from asking the service, which therefore had to
  // be on the bus before the shell started.
  await expect.poll(() => power.idleState()).toBe('locked');

  const onUnlock = vi.fn();
  power.on('unlock', onUnlock);
  isActive = false;
  bus.emitSignal(path, SCREEN_SAVER, 'ActiveChanged', ['b', isActive]);
  await expect.poll(() => onUnlock.mock.calls.length).toBe(1);
  // Read once without polling, because the state must already be right when the event arrives.
  expect(power.idleState()).toBe('active');
});
