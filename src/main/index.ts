import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { initErrorReporting } from '../model/errorReporting/initErrorReporting';
import { createChromiumShell } from '../platform/chromium/createChromiumShell';
import { assertPortFree } from './assertPortFree';
import { readSettings, SettingError } from './readSettings';

const builtFolder = join(import.meta.dirname, '..');

async function start(): Promise<void> {
  const settings = readSettings(process.env);
  initErrorReporting('main');
  const { dataFolder, chromiumPath, devtoolsPort, secretKey, platform, isHeadless } = settings;
  // The terminal is for what its user must read, such as mailed codes; a test driver gets the whole log.
  if (devtoolsPort === undefined) for (const level of ['info', 'debug'] as const) console[level] = () => {};

  const shell = createChromiumShell({
    program: chromiumPath,
    profileFolder: join(dataFolder, 'browser'),
    dataFolder,
    platform,
    isHeadless,
    bridge: readFileSync(join(builtFolder, 'bridge/bridge.js'), 'utf8'),
    ...(devtoolsPort !== undefined && {
      devtoolsPort,
      beforeLaunch: () => assertPortFree('VELMO_DEVTOOLS_PORT', devtoolsPort),
    }),
    ...(secretKey && { secretKey }),
  });
  // The process that started this one has gone, however it went.
  process.once('disconnect', () => shell.app.quit());
  if (process.send && !process.connected) shell.app.quit();
  // Ctrl+C comes twice: from the terminal, and from that process.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => shell.app.quit());

  shell.native.ping();
  if (!(await shell.app.requestSingleInstanceLock())) {
    console.log('Velmo is running already: its window comes to the front');
    shell.app.quit();
    return;
  }
  // Chromium starts while the larger part of this program is still loading.
  const { bootApplication } = await import('./bootApplication');
  await bootApplication({ shell, settings, pagesFolder: join(builtFolder, 'pages') });
  console.log('Velmo goes on when its window is closed: Ctrl+C here ends it');
}

start().catch((error) => {
  const isSettingError = error instanceof SettingError;
  console.error(isSettingError ? error.message : error);
  process.exit(isSettingError ? 2 : 1);
});
