import { release } from 'node:os';
import { logError } from '../../base/logError';
import { DesktopUpdateApplicationConfig } from '../../model/ipc/DesktopUpdateApplicationConfig';
import type { ShellMessages, ShellUpdater } from '../../platform/DesktopShell';
import type { DesktopSharedGlobalsRef } from './DesktopSharedGlobalsRef';

/** Milliseconds from the end of one check, including its download, to the start of the next. */
export const INTERVAL_CHECK = 60 * 60 * 1000;
const INSTALL_DELAY = 300;
/** The major version of the kernel of macOS 10.15. */
const CATALINA_KERNEL = 19;

interface Options {
  updater: ShellUpdater;
  messages: Pick<ShellMessages, 'onSend' | 'broadcast'>;
  sharedGlobalsRef: DesktopSharedGlobalsRef;
  /** Resolves to false if the user doesn't want to quit now. */
  mayQuit?: () => Promise<boolean>;
  isMacPreCatalina?: boolean;
}

/** Downloads updates in the background for the life of the process, and installs one when a page asks. */
export function initializeDesktopUpdateApplicationMain({
  updater,
  messages,
  sharedGlobalsRef,
  mayQuit = async () => true,
  isMacPreCatalina = process.platform === 'darwin' && Number.parseInt(release(), 10) < CATALINA_KERNEL,
}: Options): void {
  const { UPDATE_READY, INSTALL, REPORT_IF_READY } = DesktopUpdateApplicationConfig;
  let isReady = false;

  async function check(): Promise<void> {
    const update = await updater.check();
    if (!update && isReady) {
      isReady = false;
      messages.broadcast(UPDATE_READY, { shouldUpdate: false });
    }
    // Later versions don't run on these systems.
    if (!update || (isMacPreCatalina && !update.version.startsWith('4.'))) return;
    updater.installsOnQuit = true;
    await update.download();
    isReady = true;
    messages.broadcast(UPDATE_READY, { shouldUpdate: true });
  }

  function scheduleCheck(delay: number): void {
    setTimeout(async () => {
      // Being offline is normal, and the next check tries again.
      await check().catch((error) => logError(error, 'Checking for an update', 'info'));
      scheduleCheck(INTERVAL_CHECK);
    }, delay).unref();
  }

  async function install(): Promise<void> {
    try {
      if (await mayQuit()) await updater.quitAndInstall();
    } catch (error) {
      sharedGlobalsRef.allowCloseWindowByVersionUpdate = false;
      logError(error, 'Installing an update');
    }
  }

  updater.installsOnQuit = !isMacPreCatalina;
  updater.on('before-quit-for-update', () => {
    sharedGlobalsRef.allowCloseWindowByVersionUpdate = true;
  });
  messages.onSend(INSTALL, () => setTimeout(install, INSTALL_DELAY));
  // A package from an earlier run is ready before the first page has loaded.
  messages.onSend(REPORT_IF_READY, (page) => isReady && page.send(UPDATE_READY, { shouldUpdate: true }));
  scheduleCheck(1);
}
