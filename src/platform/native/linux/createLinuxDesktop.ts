/*
 * Builds the Linux features from two independent connections, one to the session bus and one to
 * the X server, plus an autostart entry that needs neither. Both are tried at the same time, and
 * one that fails is reported and contributes nothing. They share one `Cleanup`, to which each
 * connection is added as soon as it opens, so that `destroy` also closes one whose later setup
 * failed.
 */
import { Cleanup } from '../../../base/Cleanup';
import type { NativeDesktop, NativeDesktopOptions } from '../NativeDesktop';
import { AutostartEntry } from './AutostartEntry';
import { BusNotifications } from './dbus/BusNotifications';
import { BusScreenLock } from './dbus/BusScreenLock';
import { BusTray } from './dbus/BusTray';
import { BusTrayHost } from './dbus/BusTrayHost';
import { SessionBus } from './dbus/SessionBus';
import { TitleCorrector } from './x11/TitleCorrector';
import { XConnection } from './x11/XConnection';
import { XShortcuts } from './x11/XShortcuts';
import { XWindows } from './x11/XWindows';

type Features = Omit<NativeDesktop, 'destroy'>;
type Report = NativeDesktopOptions['onUnavailable'];

export async function createLinuxDesktop(options: NativeDesktopOptions): Promise<NativeDesktop> {
  const { launchCommand, onUnavailable } = options;
  const cleanup = new Cleanup();
  // Stays quiet once the cleanup's signal has aborted, so that calls cut off by the shutdown print
  // nothing.
  const report: Report = (text) => {
    if (!cleanup.signal.aborted) onUnavailable(text);
  };
  const [busFeatures, xFeatures] = await Promise.all([
    connectToBus(cleanup, report).catch(leaveOut('The tray is not available', report)),
    connectToX(cleanup, report).catch(
      leaveOut('The hotkey works only inside Velmo, and a closed window waits in the taskbar', report),
    ),
  ]);
  // Spreading undefined adds no keys, so if both connections fail, only `loginItem` and `destroy`
  // remain.
  return {
    ...busFeatures,
    ...xFeatures,
    loginItem: new AutostartEntry(launchCommand),
    destroy: () => cleanup.run(),
  };
}

async function connectToBus(cleanup: Cleanup, report: Report): Promise<Features> {
  const bus = await SessionBus.connect();
  cleanup.add(() => bus.destroy());
  const trayHost = BusTrayHost.create(bus, report);
  // Caught here and not by the caller, so that a missing daemon costs only the notifications, not
  // the tray and the screen lock.
  const notifications = await BusNotifications.create(bus).catch(
    leaveOut('No notification daemon was found', report),
  );
  cleanup.add(() => notifications?.destroy());
  return {
    trayHost,
    createTray: (options) => BusTray.create(bus, trayHost, options),
    screenLock: BusScreenLock.create(bus),
    ...(notifications && { notifications }),
  };
}

async function connectToX(cleanup: Cleanup, report: Report): Promise<Features> {
  const { WAYLAND_DISPLAY, XDG_SESSION_TYPE } = process.env;
  // Wayland's X server sees neither the keys typed in other programs nor Chromium's windows.
  if (WAYLAND_DISPLAY || XDG_SESSION_TYPE === 'wayland') throw new Error('Wayland does not allow more');
  const connection = await XConnection.connect();
  cleanup.add(() => connection.destroy());
  // A failure here isn't caught, so it leaves out the shortcuts as well as the windows.
  await TitleCorrector.create(connection);
  const windows = await XWindows.create(connection).catch(
    leaveOut('Windows cannot be hidden or raised', report),
  );
  return { shortcuts: XShortcuts.create(connection), ...(windows && { windows }) };
}

/**
 * Without a session bus, the text reads "The tray is not available (There is no session bus)."
 */
function leaveOut(consequence: string, report: Report): (error: Error) => undefined {
  return (error) => void report(`${consequence} (${error.message}).`);
}
