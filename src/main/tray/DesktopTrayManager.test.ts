/*
 * Replays a string of steps against the tray manager and compares the final tray image and dock
 * text. The fakes share local state: `isLoggedIn` feeds both `auth` and `sync`, and one emitter
 * carries theme and sign-out events.
 */
import { expect, test } from 'vitest';
import { EventListeners } from '../../platform/EventListeners';
import { DesktopRecorder } from '../../platform/recorder/DesktopRecorder';
import { DesktopTray } from './DesktopTray';
import { DesktopTrayManager } from './DesktopTrayManager';

// A notification only counts while the window is blurred, so `notify blur` stays plain. Focus
// clears the badge, and a second blur doesn't bring it back. The dock text is a single space on
// darwin and stays empty on win32.
test.each([
  ['darwin', 'blur notify', 'badge', ' '],
  ['win32', 'blur notify', 'badge', ''],
  ['darwin', 'blur notify theme', 'badge', ' '],
  ['darwin', 'notify blur', 'plain', ''],
  ['darwin', 'blur notify focus blur', 'plain', ''],
  ['darwin', 'blur notify signOut', 'warning', ''],
] as const)('%s, %s: the tray is %s, the dock shows "%s"', (platform, steps, glyph, badge) => {
  const recorder = new DesktopRecorder();
  const events = new EventListeners();
  const on = events.on.bind(events);
  let isLoggedIn = true;
  let dockBadge = '';
  const createTray = recorder.createTray.bind(recorder);
  const manager = DesktopTrayManager.create({
    shell: {
      platform,
      setDockBadge: (text) => {
        dockBadge = text;
      },
    },
    tray: DesktopTray.create({ createTray, theme: { prefersDark: false, on } }, () => {}),
    auth: { isLoggedIn: () => isLoggedIn, subscribe: on },
    sync: { isUserReady: () => isLoggedIn },
  });
  const actions = {
    focus: () => manager.setAppWindowDidFocus(),
    blur: () => manager.setAppWindowDidBlur(),
    notify: () => manager.notificationShowRequested(),
    theme: () => events.emit('change'),
    signOut: () => {
      // Changed before the event, so that listeners asking `isLoggedIn` already see the signed-out
      // state.
      isLoggedIn = false;
      events.emit('loggedOut');
    },
  };

  for (const step of steps.split(' ')) actions[step as keyof typeof actions]();

  expect([recorder.trays[0]?.icon.name, dockBadge]).toEqual([glyph, badge]);
});
