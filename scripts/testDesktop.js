import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { installDebianPackages } from './installDebianPackages.js';

/** The Debian packages that the desktop tests need, each with one of its programs. */
const PACKAGES = {
  xvfb: 'Xvfb',
  openbox: 'openbox',
  dbus: 'dbus-daemon',
  dunst: 'dunst',
  'xfce4-panel': 'xfce4-panel',
  xterm: 'xterm',
  xdotool: 'xdotool',
  wmctrl: 'wmctrl',
  'x11-utils': 'xprop',
  'libglib2.0-bin': 'gdbus',
};

export function listMissingDesktopPackages() {
  const folders = process.platform === 'linux' ? (process.env.PATH ?? '').split(delimiter) : [];
  const isInstalled = (name) => folders.some((folder) => existsSync(join(folder, PACKAGES[name])));
  return Object.keys(PACKAGES).filter((name) => !isInstalled(name));
}

/** Installs what the desktop tests need. Without it they are skipped, except in CI, where this exits. */
export function prepareTestDesktop() {
  const needed = listMissingDesktopPackages();
  if (needed.length > 0) installDebianPackages('a desktop for the tests', needed);
  const missing = listMissingDesktopPackages().join(' ');
  if (!missing) return;
  const reason = `they need Linux and these Debian packages: ${missing}`;
  if (process.env.CI) {
    console.error(`The desktop tests cannot run: ${reason}`);
    process.exit(1);
  }
  console.log(`The desktop tests are skipped: ${reason}`);
}

/** Keeps this process and its children away from the developer's notifications, tray and keychain. */
export function leaveOwnDesktop() {
  if (process.platform === 'linux') process.env.DBUS_SESSION_BUS_ADDRESS = 'disabled:';
}
