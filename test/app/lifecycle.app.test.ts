/*
 * Tests how the application starts, ends and recovers: second launches, crashes of single
 * processes, rejected settings and stored sign-ins. Some tests run the launcher by itself and look
 * at its exit code and output, while others drive the full application. Tests that kill processes
 * find them through Linux's `/proc` by the data folder, so each uses a folder of its own. Whatever
 * has to survive is checked by launching again on that same folder.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chmodSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { type AddressInfo, createServer } from 'node:net';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { NEW_ITEM_DRAFTS_USS_KEY, USER_SESSION_STORAGE_PREFIX } from '../../src/model/config/storageKeys';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import { button, section } from './boardSteps';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';
import { createAccount, waitForFocus, waitForSignedIn } from './userSteps';

type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

/** Runs `npm start` without connecting Playwright. */
function start(environment: Record<string, string>) {
  const child = spawn(process.execPath, ['scripts/start.js'], {
    env: { ...process.env, VELMO_HEADLESS: '1', VELMO_SECRET_KEY: 'a key', ...environment },
  });
  // This also runs when the test fails, so a launcher that is still running doesn't outlive its
  // test.
  onTestFinished(() => void child.kill());
  const output = { stdout: '', stderr: '' };
  for (const name of ['stdout', 'stderr'] as const) {
    child[name].on('data', (text) => {
      output[name] += text;
    });
  }
  // The `close` event comes after the output streams have ended, unlike `exit`, so the copied
  // texts are complete.
  return { child, output, exited: once(child, 'close').then(([code]) => ({ code, ...output })) };
}

/**
 * Finds the application's processes by the data folder, which each has in its environment or, like Chromium's
 * helper processes, in its command line.
 */
function findProcesses(dataFolder: string): { id: number; command: string }[] {
  return readdirSync('/proc').flatMap((id) => {
    try {
      // The entries of other users' processes can't be read in general. Such a read throws and
      // drops the entry, like a name in `/proc` that isn't a process.
      const [command = '', environment] = ['cmdline', 'environ'].map((name) =>
        readFileSync(`/proc/${id}/${name}`, 'utf8'),
      );
      return `${command}${environment}`.includes(dataFolder) ? [{ id: Number(id), command }] : [];
    } catch {
      // The entry is not a process, or the process has just exited.
      return [];
    }
  });
}

test('a second launch shows the existing window, and quitting saves what the page writes as it closes', async () => {
  const dataFolder = createDataFolder();
  const first = await startApplication({ dataFolder });
  await first.page.getByRole('textbox').waitFor();
  const isShown = async () => (await first.desktop.getState()).windows[0]?.isVisible;
  await expect.poll(isShown).toBe(true);
  // Closing only hides the window. The application keeps running, which gives the second launch
  // something to show again.
  await first.desktop.closeWindow(DesktopConfig.DESKTOP_URI);
  expect(await isShown()).toBe(false);

  // The second launch ends by itself with code 0, as handing over to the running application
  // counts as a success.
  const { code, stdout } = await start({ VELMO_DATA_DIR: dataFolder }).exited;
  expect([code, stdout]).toEqual([0, expect.stringContaining('Velmo is already running')]);
  expect(await isShown()).toBe(true);

  await first.page.evaluate(() => {
    const { storage } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    // The write happens while the page is already being closed, so it is kept only if the main
    // process still accepts it and saves afterwards.
    addEventListener('pagehide', () => storage.setItem('draft', 'typed last'));
  });
  await first.stop();
  // The file is read only after `stop` has resolved, because the last save happens on the way out.
  expect(readFileSync(join(dataFolder, 'velmo-small-store-new'), 'utf8')).toContain('typed last');
});

test('the launcher exits if its parent disconnects while it is still loading', async () => {
  const dataFolder = createDataFolder();
  const child = spawn(process.execPath, ['scripts/start.js'], {
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    env: { ...process.env, VELMO_DATA_DIR: dataFolder, VELMO_HEADLESS: '1', VELMO_SECRET_KEY: 'a key' },
  });
  onTestFinished(() => void child.kill());
  // The channel closes right after the spawn, possibly before the script has begun to run, so the
  // launcher must also cope with a parent that is already gone.
  child.disconnect();
  // The exit code stays null if a signal ends the process, so only an exit of the launcher's own
  // accord passes.
  await expect.poll(() => child.exitCode).not.toBeNull();
  expect(readdirSync(dataFolder)).toEqual([]);
});

test.runIf(process.platform === 'linux')(
  'killing any process at any time leaves no process running and no damaged settings file',
  async () => {
    const dataFolder = createDataFolder();
    // Chromium's helper processes have a type, and repeat some of the options of the browser itself.
    const find = (name: string) =>
      findProcesses(dataFolder).find(({ command }) => command.includes(name) && !command.includes('--type='));
    // SIGKILL leaves the victim no chance to tell the others. They have to notice its end
    // themselves, and the poll waits until no process with this data folder is left.
    const kill = async (name: string) => {
      process.kill(find(name)?.id as number, 'SIGKILL');
      await expect.poll(() => findProcesses(dataFolder)).toEqual([]);
    };

    // Kill the launcher while each of its programs is still loading.
    for (const loading of ['service.js', 'main.js', '--remote-debugging-pipe']) {
      start({ VELMO_DATA_DIR: dataFolder });
      // The short interval is meant to catch each program soon after it appears, while it is still
      // loading.
      await expect.poll(() => find(loading), { interval: 5 }).toBeDefined();
      await kill('start.js');
    }

    let lastCount = 0;
    // Each launch checks what the kill before it left behind. There are three kills and four
    // launches: the last has no victim and only verifies the third kill.
    for (const victim of ['main.js', 'start.js', '--remote-debugging-pipe', undefined]) {
      const { page } = await startApplication({ dataFolder });
      await page.getByRole('textbox').waitFor();
      // The page keeps writing, so that the kill interrupts a write.
      const count = await page.evaluate(async () => {
        const { storage } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
        const stored = Number(storage.getItem('count'));
        let next = stored;
        const write = () => storage.setItemAsync('count', String(++next));
        // These ten writes are awaited, so the stored number has risen before the test goes on.
        // Starting from 0, the next launch must therefore read more than 0. The interval below
        // then writes on without waiting.
        for (let i = 0; i < 10; i++) await write();
        setInterval(write);
        return stored;
      });
      // The first launch starts on an empty folder, so there is no earlier count to compare with.
      if (victim !== 'main.js') expect(count).toBeGreaterThan(lastCount);
      lastCount = count;
      if (victim) await kill(victim);
    }
    // No round may have left behind a settings file marked as damaged.
    expect(readdirSync(dataFolder).filter((name) => name.includes('damaged'))).toEqual([]);
  },
);

test.runIf(process.platform === 'linux')(
  'a half-typed card stands in its field again after a crash, but not one that was added',
  async () => {
    const account = await createTestAccount();
    await account.device.post('/me/spaces/create', { id: 'team', name: 'Team' });
    await account.device.post('/me/boards/create', { id: 'studio', spaceId: 'team', name: 'Studio' });
    await account.device.push({
      section: [
        { id: 'open', boardId: 'studio', name: 'Open', position: '4000' },
        { id: 'done', boardId: 'studio', name: 'Done', position: '8000' },
      ],
    });
    const dataFolder = createDataFolder();
    // Both launches use the same account and folder, so the second one finds the drafts of the
    // first.
    const openBoard = async () => {
      const application = await startApplication({ account, dataFolder });
      const { page } = application;
      await page.getByRole('navigation').getByRole('link', { name: 'Studio' }).click();
      return { ...application, page, column: (name: string) => section(page, name) };
    };
    // The result is the stored text as it is, and callers only look for words in it. The key is
    // passed as an argument because the function runs in the page, which can't see this module's
    // imports.
    const readDrafts = (page: Page) =>
      page.evaluate(
        (key) => (window as unknown as BridgeWindow).VelmoDesktopBridge.storage.getItem(key),
        `${USER_SESSION_STORAGE_PREFIX}${NEW_ITEM_DRAFTS_USS_KEY}`,
      );

    const { page, column, process: launcher } = await openBoard();
    const typeInto = async (name: string, text: string) => {
      await button(column(name), 'Add Task').click();
      await waitForFocus(page, `[aria-label="${name}"] [contenteditable="true"]`);
      await page.keyboard.type(text);
      // The draft must have reached the storage before the test goes on, or the kill could come
      // first and the text would be lost.
      await expect.poll(() => readDrafts(page)).toContain(text);
    };
    await typeInto('Done', 'Glaze');
    await page.keyboard.press('Enter');
    // Adding the card must also clear its draft. Otherwise "Glaze" would stand in a field after
    // the restart as well as on the board.
    await expect.poll(() => readDrafts(page)).not.toContain('Glaze');
    await typeInto('Open', 'Order clay for');
    const main = findProcesses(dataFolder).find(({ command }) => command.includes('main.js'));
    process.kill(main?.id as number, 'SIGKILL');
    // The launcher closes after its main process has died. Waiting for that keeps the next launch
    // from meeting the old one on the same folder.
    await once(launcher, 'close');

    const restarted = await openBoard();
    const editor = restarted.page.locator('[contenteditable="true"]');
    // The list must have exactly one entry: the open text in its field, and no editor for the card
    // that was already added.
    await expect.poll(() => editor.allTextContents()).toEqual(['Order clay for']);
    await button(restarted.column('Done'), 'Glaze').waitFor();
    await editor.press('Enter');
    await button(restarted.column('Open'), 'Order clay for').waitFor();
    await expect.poll(() => readDrafts(restarted.page)).not.toContain('clay');
  },
);

test('an invalid setting aborts the launch with a one-line error message', async () => {
  // Port 0 lets the system pick a free port. The server then keeps it occupied, which gives the
  // two port cases below a port that is certainly taken.
  const server = createServer().listen(0, '127.0.0.1');
  onTestFinished(() => void server.close());
  await once(server, 'listening');
  const port = String((server.address() as AddressInfo).port);
  const file = join(createDataFolder(), 'file');
  writeFileSync(file, '');
  // A path below a regular file can't exist or be created, whatever rights the user has. It
  // therefore serves both as a folder that can't be written and as a program that isn't there.
  const unwritable = join(file, 'data');

  const cases: [Record<string, string>, string][] = [
    [{ VELMO_OS: 'amiga' }, 'VELMO_OS must be "mac" or "win", not "amiga"'],
    [{ VELMO_HEADLESS: 'yes' }, 'VELMO_HEADLESS must be 1 or 0, not "yes"'],
    [{ VELMO_DEVTOOLS_PORT: port }, `VELMO_DEVTOOLS_PORT: port ${port} is taken by another program`],
    [{ VELMO_SERVICE_PORT: port }, `Port ${port} is taken by another program`],
    [{ VELMO_DATA_DIR: unwritable }, `The data folder ${unwritable} can't be written`],
    [
      { CHROMIUM_PATH: unwritable },
      `CHROMIUM_PATH is the path of the browser's program, and there is no "${unwritable}"`,
    ],
  ];
  for (const [environment, message] of cases) {
    // Each case gets a new folder, unless it sets `VELMO_DATA_DIR` itself: its values are spread
    // last and win.
    const { code, stderr } = await start({ VELMO_DATA_DIR: createDataFolder(), ...environment }).exited;
    // The whole error output is compared, so a stack trace or a second line would fail the test.
    expect(stderr).toBe(`${message}\n`);
    expect(code).toBeGreaterThan(0);
  }
});

test.runIf(process.platform === 'linux')('a killed service is restarted at the same address', async () => {
  const { page, dataFolder, readLog } = await startApplication();
  const findService = () => findProcesses(dataFolder).find(({ command }) => command.includes('service.js'));
  // The address is taken from the log before the kill, so the request below can only succeed if
  // the new service listens at the old address.
  const origin = readLog().match(/The local service runs at (\S+)/)?.[1];
  await page.getByRole('textbox').waitFor();

  process.kill(findService()?.id as number, 'SIGKILL');

  await expect.poll(readLog).toContain('is being restarted');
  // While nothing listens there, the request is rejected, and the poll tries again.
  await expect.poll(async () => (await fetch(`${origin}/ping`)).ok).toBe(true);
  // Creating an account shows that the open page can work with the restarted service, beyond a
  // mere sign of life.
  await createAccount(page);
});

test('a second device on the same computer stays signed in, in a folder that other users cannot open', async () => {
  const { service } = await createTestAccount();
  const dataFolder = createDataFolder();
  // The folder starts out readable for everyone, so the mode checked at the end must come from the
  // application.
  chmodSync(dataFolder, 0o755);
  const keyFolder = createDataFolder();
  // Both launches share these settings. `XDG_CONFIG_HOME` and `APPDATA` are where Linux and
  // Windows programs look for a user's settings. Here they lead to a temporary folder, apart from
  // the data folder and from the real settings of whoever runs the test.
  const environment = {
    VELMO_SERVICE_URL: service.origin,
    VELMO_SECRET_KEY: '',
    XDG_CONFIG_HOME: keyFolder,
    APPDATA: keyFolder,
  };
  const first = await startApplication({ dataFolder, environment });
  await createAccount(first.page);
  await first.stop();

  // No sign-in step follows the second launch, so the session must come from what the first one
  // stored.
  await waitForSignedIn((await startApplication({ dataFolder, environment })).page);
  // The mask removes the bits for the file type: a folder's 0o40700 becomes 0o700, which gives
  // access to the owner alone. Windows has no such permission bits.
  if (process.platform !== 'win32') expect(statSync(dataFolder).mode & 0o777).toBe(0o700);
});
