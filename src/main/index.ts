import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { logError } from '../base/logError';
import { initErrorReporting } from '../model/errorReporting/initErrorReporting';
import { getAppVersion } from '../model/getAppVersion';
import { DesktopConfig } from '../model/ipc/DesktopConfig';
import { createBlankUrl } from '../platform/chromium/ChromiumLauncher';
import { createChromiumShell } from '../platform/chromium/createChromiumShell';
import { loadNativeDesktop } from '../platform/native/loadNativeDesktop';
import { assertPortFree } from './assertPortFree';
import { NEW_TASK_WINDOW_SIZE } from './newTask/NEW_TASK_WINDOW_SIZE';
import { getPreferencesWindowSize } from './preferences/getPreferencesWindowSize';
import { readSettings, SettingError } from './readSettings';
import { TIME_TRACKER_WINDOW_SIZE } from './timeTracker/TIME_TRACKER_WINDOW_SIZE';

const WINDOW_SIZES = {
  [createBlankUrl('Velmo')]: { width: 1280, height: 800 },
  [DesktopConfig.DESKTOP_NEW_TASK_MODAL_URI]: NEW_TASK_WINDOW_SIZE,
  [DesktopConfig.DESKTOP_TIME_TRACKER_MODAL_URI]: TIME_TRACKER_WINDOW_SIZE,
};

const builtFolder = join(import.meta.dirname, '..');

/**
 * Corrects the titles of the first window in a thread of its own, because this one is busy loading meanwhile. The native
 * desktop does it from then on.
 */
function correctEarlyTitles(): Worker | undefined {
  if (process.platform !== 'linux') return undefined;
  const thread = new Worker(join(import.meta.dirname, 'correctTitles.js'));
  thread.on('error', logError.bound('correctTitles')).unref();
  return thread;
}

async function start(): Promise<void> {
  const settings = readSettings(process.env);
  initErrorReporting('main');
  const { dataFolder, chromiumPath, devtoolsPort, secretKey, platform, isHeadless } = settings;
  // Keep the terminal readable for messages such as emailed sign-in codes.
  if (!settings.isDebug) for (const level of ['info', 'debug'] as const) console[level] = () => {};

  const shell = createChromiumShell({
    program: chromiumPath,
    profileFolder: join(dataFolder, 'browser'),
    dataFolder,
    platform,
    isHeadless,
    windowSizes: { ...WINDOW_SIZES, [createBlankUrl('Preferences')]: getPreferencesWindowSize(platform) },
    bridge: readFileSync(join(builtFolder, 'bridge/bridge.js'), 'utf8'),
    ...(devtoolsPort !== undefined && {
      devtoolsPort,
      beforeLaunch: () => assertPortFree('VELMO_DEVTOOLS_PORT', devtoolsPort),
    }),
    ...(secretKey && { secretKey }),
    ...(settings.updates && { updates: { ...settings.updates, installedVersion: getAppVersion() } }),
    ...(!isHeadless && {
      loadNativeDesktop: async () => {
        const desktop = await loadNativeDesktop({
          launchCommand: [process.execPath, join(builtFolder, '../scripts/start.js')],
          onUnavailable: (text) => console.log(text),
        });
        await titleCorrection?.terminate();
        return desktop;
      },
    }),
  });
  const titleCorrection = isHeadless ? undefined : correctEarlyTitles();
  // Quit when the parent process exits for any reason.
  process.once('disconnect', () => shell.app.quit());
  if (process.send && !process.connected) shell.app.quit();
  // Not `once`: Ctrl+C is delivered twice, by the terminal and by the parent process.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => shell.app.quit());

  shell.native.ping();
  if (!(await shell.app.requestSingleInstanceLock())) {
    console.log('Velmo is already running. Its window has been brought to the front.');
    shell.app.quit();
    return;
  }
  // Imported lazily so that Chromium can start while the rest of the main process loads.
  const { bootApplication } = await import('./bootApplication');
  await bootApplication({ shell, settings, pagesFolder: join(builtFolder, 'pages') });
  if (!(await shell.hasStarted())) return;
  console.log('Velmo keeps running when its window is closed. Press Ctrl+C or close this terminal to quit.');
}

start().catch((error) => {
  const isSettingError = error instanceof SettingError;
  console.error(isSettingError ? error.message : error);
  process.exit(isSettingError ? 2 : 1);
});
