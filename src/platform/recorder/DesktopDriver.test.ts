/*
 * Plays user actions through a `DesktopDriver` and checks how they reach the listeners that were
 * set on a `DesktopRecorder`. Callbacks append to `done`, so its content shows both which of them
 * ran and in what order. Recorder, driver and `done` are created anew for each test.
 */
import { beforeEach, expect, test } from 'vitest';
import type { MenuItem, ShellApp } from '../DesktopShell';
import { DesktopDriver } from './DesktopDriver';
import { DesktopRecorder } from './DesktopRecorder';

let recorder: DesktopRecorder;
let driver: DesktopDriver;
let done: unknown[];
beforeEach(() => {
  done = [];
  recorder = new DesktopRecorder();
  // `requestQuit` is the only member of the app that the driver calls.
  const app = { requestQuit: () => done.push('quit') } as unknown as ShellApp;
  driver = new DesktopDriver({ recorder, app, getWindows: () => [] });
});

test('the tray menu is built when it opens, and clicks update its radio items', () => {
  const tray = recorder.createTray({ icon: { name: 'plain', single: '', double: '' }, tooltip: 'Velmo' });
  const modes: MenuItem[] = [
    { label: 'Show', type: 'radio', isChecked: true },
    { label: 'Keep back', type: 'radio', onClick: () => done.push('back') },
  ];
  // The menu is empty until this listener runs. `clickTrayMenu` emits "menu-open" before it looks
  // for the item, and every opening reuses the same `modes` objects, so their checked state
  // survives.
  tray.on('menu-open', () =>
    tray.setMenu([
      { label: 'Launch', submenu: modes },
      { label: 'New', isEnabled: false },
      { label: 'Quit', role: 'quit' },
    ]),
  );

  driver.clickTrayMenu('Launch', 'Keep back');
  driver.clickTrayMenu('Quit');

  expect(done).toEqual(['back', 'quit']);
  // "Show" lost its check because the driver unchecks the other radio items of the same menu.
  expect(modes.map(({ isChecked }) => isChecked)).toEqual([false, true]);
  expect(() => driver.clickTrayMenu('New')).toThrow('disabled');
  expect(() => driver.clickTrayMenu('Old')).toThrow('no "Old"');
});

test('a shortcut has one listener and works until it is unregistered', () => {
  expect(recorder.shortcuts.register('alt+control+a', () => done.push('first'))).toBe(true);
  // The refused registration leaves the first listener in place.
  expect(recorder.shortcuts.register('alt+control+a', () => done.push('second'))).toBe(false);
  driver.pressShortcut('alt+control+a');
  recorder.shortcuts.unregister('alt+control+a');

  expect(() => driver.pressShortcut('alt+control+a')).toThrow();
  expect(done).toEqual(['first']);
});

test('a notification reports which button was clicked', () => {
  const notification = recorder.showNotification({ title: 'Milk', body: '', buttons: ['15 min', '1 hour'] });
  notification.on('button', (index) => done.push(index));
  notification.on('click', () => done.push('click'));

  driver.pressNotificationButton('Milk', '1 hour');
  driver.clickNotification('Milk');

  // The listener gets the position of the button, which is 1 for "1 hour".
  expect(done).toEqual([1, 'click']);
});
