import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { EventListeners } from '../src/platform/EventListeners';
import { FeedUpdater } from '../src/platform/updater/FeedUpdater';
import { startService } from '../src/service/startService';

const service = await startService({ hasTestControls: true });
const feedUrl = `${service.origin}/outside/updates`;
afterAll(() => service.close());

const control = (name: string, body: object) =>
  fetch(`${service.origin}/__test/${name}`, { method: 'POST', body: JSON.stringify(body) });
beforeEach(() => control('reset', {}));

const spawn = vi.hoisted(() => vi.fn());
vi.mock('node:child_process', async (importOriginal) => {
  const original = await importOriginal<typeof import('node:child_process')>();
  // Node stands in for the installer. It fails on the package, but it does start.
  return { ...original, spawn: spawn.mockImplementation(original.spawn) };
});

function createUpdater(installer = process.execPath) {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-updates-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  spawn.mockClear();
  const events = new EventListeners();
  const app = { on: events.on.bind(events), quit: vi.fn(() => events.emit('before-quit')) };
  const installedVersion = '5.0.0';
  const updater = FeedUpdater.create({
    app,
    platform: 'win32',
    folder,
    feedUrl,
    installer,
    installedVersion,
  });
  const listPackages = () => readdirSync(folder).map((name) => join(folder, name));
  return {
    app,
    updater,
    listPackages,
    readPackages: () => listPackages().map((path) => readFileSync(path, 'utf8').trim()),
    async download(offer: object) {
      await control('update', offer);
      await (await updater.check())?.download();
    },
  };
}

test.each([
  ['5.1.0', ['Velmo 5.1.0']],
  ['4.9.0', ['Velmo 4.9.0']],
  ['5.0.0', []],
  ['5.1.0-beta.1', []],
  [null, []],
])('with 5.0.0 installed, an offer of %s downloads %j', async (version, packages) => {
  const { download, readPackages } = createUpdater();
  await download({ version });
  expect(readPackages()).toEqual(packages);
});

test.each([
  ['a wrong hash', { corrupt: true }, {}, 'corrupt'],
  ['too many bytes', {}, { size: 3 }, 'too large'],
  ['too few bytes', {}, { size: 300 }, 'corrupt'],
  ['a package on another server', {}, { url: 'https://example.com/velmo.zip' }, 'another server'],
  ['no hash', {}, { sha512: null }, 'malformed'],
])('an update with %s is neither kept nor installed', async (_, offer, changes, failure) => {
  const { app, updater, listPackages } = createUpdater();
  await control('update', { version: '5.1.0', ...offer });
  const release = (await (await fetch(`${feedUrl}/latest.json?platform=win`)).json()) as object;
  const body = JSON.stringify({ ...release, ...changes });
  await control('faults', { path: '/outside/updates/latest.json', times: 1, status: 200, body });

  await expect(updater.check().then((update) => update?.download())).rejects.toThrow(failure);
  expect(listPackages()).toEqual([]);
  await expect(updater.quitAndInstall()).rejects.toThrow('No update');
  app.quit();
  expect(spawn).not.toHaveBeenCalled();
});

test('a stored package is reused while it is intact, and replaced by the next version', async () => {
  const { download, listPackages, readPackages } = createUpdater();
  await download({ version: '5.1.0' });
  await download({ version: '5.1.0', corrupt: true });
  await expect(download({ version: '5.2.0', corrupt: true })).rejects.toThrow('corrupt');
  expect(readPackages()).toEqual(['Velmo 5.1.0']);

  for (const path of listPackages()) writeFileSync(path, 'Velmo 6.6.6\n');
  await download({ version: '5.1.0' });
  expect(readPackages()).toEqual(['Velmo 5.1.0']);

  await download({ version: '5.2.0' });
  expect(readPackages()).toEqual(['Velmo 5.2.0']);
});

test.each<[string, number, (scene: ReturnType<typeof createUpdater>) => unknown]>([
  ['two requests', 1, ({ updater }) => Promise.all([updater.quitAndInstall(), updater.quitAndInstall()])],
  ['quitting', 1, ({ app }) => app.quit()],
  [
    'quitting with installation on quit turned off',
    0,
    ({ app, updater }) => {
      updater.installsOnQuit = false;
      app.quit();
    },
  ],
])('after %s, %i installers have started', async (_, count, act) => {
  const scene = createUpdater();
  await scene.download({ version: '5.1.0' });
  await act(scene);
  expect(scene.app.quit).toHaveBeenCalled();
  expect(spawn.mock.calls.map(([, parameters]) => parameters)).toEqual(
    Array(count).fill(scene.listPackages()),
  );
});

test('the application keeps running if the installer cannot be started', async () => {
  const { app, updater, download } = createUpdater(join(tmpdir(), 'no-such-installer'));
  await download({ version: '5.1.0' });
  await expect(updater.quitAndInstall()).rejects.toThrow('ENOENT');
  expect(app.quit).not.toHaveBeenCalled();
});

test('a package that has changed since its download is not installed', async () => {
  const { app, updater, download, listPackages } = createUpdater();
  await download({ version: '5.1.0' });
  for (const path of listPackages()) writeFileSync(path, 'Velmo 6.6.6\n');
  await expect(updater.quitAndInstall()).rejects.toThrow('corrupt');
  expect(app.quit).not.toHaveBeenCalled();
  expect(spawn).not.toHaveBeenCalled();
});

test.each(['5.0.0', null])('a downloaded update is discarded once the feed offers %s', async (version) => {
  const { app, download, listPackages } = createUpdater();
  await download({ version: '5.1.0' });
  await download({ version });
  app.quit();
  expect(spawn).not.toHaveBeenCalled();
  expect(listPackages()).toEqual([]);
});

test("a check that ends while the application is quitting leaves the installer's package alone", async () => {
  const { updater, download, readPackages } = createUpdater();
  await download({ version: '5.1.0' });
  await updater.quitAndInstall();
  await download({ version: '5.2.0' });
  expect(readPackages()).toContain('Velmo 5.1.0');
});
