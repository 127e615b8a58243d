/*
 * Runs the Linux desktop integration against a real display and session bus, without launching the
 * application. `serve` puts a fake service on the test desktop's bus, and `connect` builds the
 * native desktop from that desktop's environment. A service that the native desktop should find at
 * its start is served before `connect` is called. Both helpers register their own clean-up for the
 * end of the test, and results are mostly polled, because they cross the bus or the display
 * server.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { createLinuxDesktop } from '../../src/platform/native/linux/createLinuxDesktop';
import { type BusObject, SessionBus } from '../../src/platform/native/linux/dbus/SessionBus';
import type { NativeDesktop } from '../../src/platform/native/NativeDesktop';
import { startBareDesktop } from './startDesktop';
import type { TestDesktop } from './TestDesktop';

const NOTIFICATIONS = 'org.freedesktop.Notifications';
const SCREEN_SAVER = 'org.freedesktop.ScreenSaver';

// `connect` changes the environment of the test process itself, which would otherwise keep the
// addresses of a desktop that is gone.
afterEach(() => {
  vi.unstubAllEnvs();
});

async function connect(desktop: TestDesktop, launchCommand = ['true']): Promise<NativeDesktop> {
  // `createLinuxDesktop` isn't handed the environment, so the variables must be in place before it
  // is called.
  for (const [name, value] of Object.entries(desktop.environment)) vi.stubEnv(name, value);
  const native = await createLinuxDesktop({ launchCommand, onUnavailable: () => {} });
  onTestFinished(() => native.destroy());
  return native;
}

/** Stands in for one of the desktop's services. */
async function serve(desktop: TestDesktop, name: string, methods: BusObject['methods']) {
  const bus = await SessionBus.connect(desktop.environment);
  onTestFinished(() => bus.destroy());
  // For example, `org.freedesktop.ScreenSaver` is served at `/org/freedesktop/ScreenSaver`.
  const path = `/${name.replaceAll('.', '/')}`;
  // The object is there before the name is claimed, so a client that sees the name appear can call
  // its methods at once.
  bus.serve(path, { methods, getProperties: () => ({}) });
  await bus.requestName(name);
  return { bus, path };
}

test.each([
  [['body-markup'], '&lt;a href="x"&gt;Tom &amp; Jerry'],
  [[], '<a href="x">Tom & Jerry'],
])('a daemon with the capabilities %j gets the body %s', async (capabilities, expected) => {
  const desktop = await startBareDesktop();
  const notify = vi.fn((..._parameters: unknown[]): ['u', number] => ['u', 7]);
  await serve(desktop, NOTIFICATIONS, { GetCapabilities: () => ['as', capabilities], Notify: notify });
  (await connect(desktop)).notifications?.show({ title: 'A <\0 B', body: '<a href="x">Tom & Jerry' });
  // Parameters 3 and 4 of `Notify` are the summary and the body. The title loses its NUL character
  // but keeps a plain `<` in both cases, as only the body can hold markup.
  await expect.poll(() => notify.mock.lastCall?.slice(3, 5)).toEqual(['A < B', expected]);
});

test('only the daemon can press a notification’s buttons, and quitting closes the notification', async () => {
  const desktop = await startBareDesktop();
  await desktop.startNotificationDaemon();
  const native = await connect(desktop);
  const onButton = vi.fn();
  const buttons = ['First', 'Second', 'Third'];
  native.notifications?.show({ title: 'Pressed', body: '', buttons }).on('button', onButton);
  await expect.poll(() => desktop.countNotifications()).toBe(1);
  const { bus, path } = await serve(desktop, 'com.example.Impostor', {});
  // The signal is the real one in all but its sender. Ids 1 to 4 are tried so that one of them can
  // match the open notification.
  for (let id = 1; id < 5; id++) bus.emitSignal(path, NOTIFICATIONS, 'ActionInvoked', ['us', id, '0']);
  await desktop.pressNotificationButton('Second');
  // 'Second' has index 1. An accepted signal from the impostor would have added a call with 0, the
  // key it sends.
  await expect.poll(() => onButton.mock.calls).toEqual([[1]]);

  const onClose = vi.fn();
  native.notifications?.show({ title: 'Left open', body: '' }).on('close', onClose);
  await expect.poll(() => desktop.countNotifications()).toBe(1);
  native.destroy();
  await expect.poll(() => desktop.countNotifications()).toBe(0);
  expect(onClose).toHaveBeenCalledOnce();
});

test('the screen counts as locked while the screen saver is active, and no longer once it exits', async () => {
  const desktop = await startBareDesktop();
  const { bus, path } = await serve(desktop, SCREEN_SAVER, { GetActive: () => ['b', true] });
  const { screenLock } = await connect(desktop);
  await expect.poll(() => screenLock?.isLocked).toBe(true);
  const changes: unknown[] = [];
  screenLock?.on('change', () => changes.push(screenLock.isLocked));
  for (const isActive of [false, true]) bus.emitSignal(path, SCREEN_SAVER, 'ActiveChanged', ['b', isActive]);
  // No signal announces this end. The last `false` has to come from the service's name vanishing
  // from the bus.
  bus.destroy();
  await expect.poll(() => changes).toEqual([false, true, false]);
});

test('a hotkey can be taken by one program at a time, and a held key counts once', async () => {
  const desktop = await startBareDesktop();
  const first = (await connect(desktop)).shortcuts;
  const second = (await connect(desktop)).shortcuts;
  const presses: string[] = [];
  const record = (name: string) => () => presses.push(name);
  expect(await first?.register('alt+control+a', record('first'))).toBe(true);
  expect(await first?.register('shift+command+f5', record('function key'))).toBe(true);
  // The order of the modifiers makes no difference, so this is the combination that the first one
  // holds.
  expect(await second?.register('control+alt+a', record('refused'))).toBe(false);
  expect(await second?.register('control+a+b', record('two keys'))).toBe(false);
  // Holding the key for 1.5 seconds lets the keyboard repeat it, yet 'first' may be recorded only
  // once.
  await desktop.run('xdotool', 'keydown', 'ctrl+alt+a', 'sleep', '1.5', 'keyup', 'a', 'keyup', 'ctrl+alt');
  // Caps Lock is on during the press, which changes the modifier state that X11 reports with the
  // key. The last key turns it off again.
  await desktop.press('Caps_Lock', 'super+shift+F5', 'Caps_Lock');
  await expect.poll(() => presses).toEqual(['first', 'function key']);

  first?.unregister('alt+control+a');
  // `unregister` isn't awaited, so registering is tried again until the key is free.
  await expect.poll(() => second?.register('control+alt+a', record('second'))).toBe(true);
  await desktop.press('ctrl+alt+a');
  await expect.poll(() => presses.at(-1)).toBe('second');
});

test('the login item starts its command, whatever characters the paths contain', async () => {
  const desktop = await startBareDesktop();
  // Quotes, `$`, backticks, backslashes and `%u` each have a meaning in the command line of a
  // desktop entry.
  const file = join(desktop.home, 'my "files" $HOME `id` \\ 100%u');
  const { loginItem } = await connect(desktop, ['touch', file]);
  loginItem?.setEnabled(true);
  await desktop.run('gio', 'launch', join(desktop.home, '.config/autostart/velmo.desktop'));
  // `touch` leaves an empty file. Until it exists under exactly this name, reading throws and the
  // poll tries again.
  await expect.poll(() => readFileSync(file, 'utf8')).toBe('');
});
