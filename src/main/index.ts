import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { initErrorReporting } from '../model/errorReporting/initErrorReporting';
import { createChromiumShell } from '../platform/chromium/createChromiumShell';
import { bootApplication } from './bootApplication';
import { readSettings, SettingError, type Settings } from './readSettings';

const builtFolder = join(import.meta.dirname, '..');

function readSettingsOrExit(): Settings {
  try {
    return readSettings(process.env);
  } catch (error) {
    if (!(error instanceof SettingError)) throw error;
    console.error(error.message);
    process.exit(2);
  }
}

async function start(): Promise<void> {
  const settings = readSettingsOrExit();
  initErrorReporting('main');
  const { dataFolder, chromiumPath, devtoolsPort, secretKey, platform, isHeadless } = settings;
  const shell = createChromiumShell({
    program: chromiumPath,
    profileFolder: join(dataFolder, 'browser'),
    dataFolder,
    platform,
    isHeadless,
    bridge: readFileSync(join(builtFolder, 'bridge/bridge.js'), 'utf8'),
    ...(devtoolsPort !== undefined && { devtoolsPort }),
    ...(secretKey && { secretKey }),
  });
  // The process that started this one has gone, however it went.
  process.once('disconnect', () => shell.app.quit());
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => shell.app.quit());

  shell.native.ping();
  if (!(await shell.app.requestSingleInstanceLock())) {
    console.log('Velmo is running already: its window comes to the front');
    shell.app.quit();
    return;
  }
  await bootApplication({ shell, settings, pagesFolder: join(builtFolder, 'pages') });
}

start().catch((error) => {
  console.error(error);
  process.exit(1);
});
