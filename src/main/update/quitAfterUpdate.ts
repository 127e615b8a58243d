import { setTimeout as wait } from 'node:timers/promises';
import type { DesktopSharedGlobalsRef } from './DesktopSharedGlobalsRef';

/** In milliseconds. */
const CHECK_INTERVAL = 1000;
const QUIT_DELAY = 300;
const MAX_CHECKS = 9;

/** Quits once an update has closed the main window. Otherwise the tray would keep the old version running. */
export function quitAfterUpdate(
  sharedGlobalsRef: DesktopSharedGlobalsRef,
  isAppWindowDestroyed: () => boolean,
  quit: () => void,
): void {
  sharedGlobalsRef.onAllowCloseWindowByVersionUpdateChange(async () => {
    if (!sharedGlobalsRef.allowCloseWindowByVersionUpdate) return;
    for (let checks = 0; checks < MAX_CHECKS; checks++) {
      await wait(CHECK_INTERVAL);
      if (!isAppWindowDestroyed()) continue;
      await wait(QUIT_DELAY);
      quit();
      return;
    }
  });
}
