/*
 * Checks what stays on disk when files are damaged, space runs out, the client crashes or a user
 * signs out. A test lets the laptop write records, stops or crashes it, and compares the window,
 * the service's copy and the error log afterwards. Some tests cut the connection before a
 * relaunch, so that records which then appear can come from nowhere but the disk. Time moves
 * through `scene.advance`, so an assertion made right after a launch sees the state before the
 * service has replied.
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { SqliteFile } from '../../src/main/sync/disk/SqliteFile';
import { FILE_DAMAGES } from '../../src/service/testing/FILE_DAMAGES';
import { SyncScene } from './SyncScene';

// Vitest hoists this call above the imports, so the client code that `SyncScene` loads already
// gets the simulated socket.
vi.mock('ws', () => import('./SimulatedSocket'));

/**
 * Has to equal the page size of the database files, or `overwritePage` would hit parts of two
 * pages; 4096 is SQLite's default.
 */
const PAGE_SIZE = 4096;

/** Runs SQL on a separate connection, then flushes the write-ahead log into the database file. */
function runSql(path: string, sql = 'SELECT 1'): void {
  const file = SqliteFile.open(path, sql);
  file.all('PRAGMA wal_checkpoint(TRUNCATE)');
  file.close();
}

/**
 * Fills the whole page around the found offset with 0xab. An offset of 10,000 gives 10,000 - 1,808
 * = 8,192, so bytes 8,192 to 12,287 are replaced. A search that finds nothing returns -1, and -1 -
 * (-1) = 0 selects the header page.
 */
function overwritePage(path: string, findOffset: (bytes: Buffer) => number): void {
  runSql(path);
  const bytes = readFileSync(path);
  const start = findOffset(bytes) - (findOffset(bytes) % PAGE_SIZE);
  writeFileSync(path, bytes.fill(0xab, start, start + PAGE_SIZE));
}

/** Limiting the page count makes SQLite fail with the same error as on a full disk. */
async function createSceneWithLimit() {
  // The spy has to exist before the scene, because the engine opens its database while the scene
  // is created. A page limit applies to one SQLite connection, hence the need for the engine's own
  // `SqliteFile`. SQLite doesn't lower the limit below the current size, so `limitPages(1)` leaves
  // the data readable and forbids growth.
  const open = vi.spyOn(SqliteFile, 'open');
  const scene = await SyncScene.create();
  const file = open.mock.results[0]?.value as SqliteFile;
  return { scene, limitPages: (count: number) => file.all(`PRAGMA max_page_count = ${count}`) };
}

test.each(['restart', 'crash'] as const)(
  'offline changes survive a %s and are sent exactly once',
  async (end) => {
    const scene = await SyncScene.create();
    scene.connection.setDown(true);
    scene.write('task', 'task-a', { title: 'Offline' });
    scene.write('task', 'new', { categoryId: scene.phone.all('category')[0]?.id, title: 'New' });
    await scene.writeOnPhone('task', 'task-a', { note: 'Phone' });

    scene.laptop[end]();
    expect(scene.shown('task', 'new')).toMatchObject({ title: 'New', dirty: 1 });
    scene.connection.setDown(false);
    // Drops the attempts made while offline. The final list then covers the launch that sends the
    // edits and the one after it, which must not send them again.
    scene.requests.length = 0;
    scene.laptop[end]();
    await scene.advance(5000);
    scene.laptop[end]();
    await scene.advance(5000);

    expect(scene.errorLog).not.toMatch(/damaged|corrupt/);
    expect(scene.stored('task', 'task-a')).toMatchObject({ title: 'Offline', note: 'Phone' });
    expect(scene.requests.flatMap(({ body }) => body?.models.task.items.map(({ id }) => id))).toEqual([
      'task-a',
      'new',
    ]);
  },
);

// The truncated JSON leaves a valid SQLite file with one unreadable row, and a bad data page
// spoils part of a file. Without its header the whole file is unreadable, so the unsent edits are
// lost in that case.
test.each([
  ['a record', (path: string) => runSql(path, "UPDATE record SET data = '{\"i' WHERE id = 'card-c'"), true],
  ['a data page', (path: string) => overwritePage(path, (bytes) => bytes.indexOf('Filler 30')), true],
  ['the header', (path: string) => overwritePage(path, () => 0), false],
])(
  'replaces a database with corruption in %s and syncs the edits that are still readable',
  async (_, damage, isReadable) => {
    const scene = await SyncScene.create();
    const categoryId = scene.phone.all('category')[0]?.id;
    await scene.phone.push({
      task: Array.from({ length: 60 }, (_, i) => ({ id: `filler-${i}`, categoryId, title: `Filler ${i}` })),
    });
    await scene.advance(1);
    scene.write('task', 'task-a', { title: 'Unsent' });
    scene.write('task', 'new', { categoryId, title: 'Unsent' });
    scene.laptop.stop();
    damage(scene.laptop.databasePath);

    scene.laptop.start();
    await scene.advance(2000);

    expect(scene.errorLog).toContain('The local database is corrupt');
    expect(existsSync(`${scene.laptop.databasePath}.damaged`)).toBe(true);
    const titles = ['task-a', 'new'].map((id) => scene.stored('task', id)?.title);
    expect(titles).toEqual(isReadable ? ['Unsent', 'Unsent'] : ['a', undefined]);
    scene.connection.setDown(true);
    scene.laptop.restart();
    // The laptop is offline, so this counts what the replacement database holds: 60 fillers, four
    // seeded tasks and, if it could be rescued, `new`.
    expect(scene.window.read().task.size).toBe(isReadable ? 65 : 64);
  },
);

test.each(Object.entries(FILE_DAMAGES))(
  'reports that changes are lost if the write-ahead log is %s after a crash',
  async (_, damage) => {
    const scene = await SyncScene.create();
    scene.write('task', 'task-a', { title: 'Unsent' });

    // After a crash the edit is in the log and not yet in the main file, so a damaged log takes
    // the edit with it.
    scene.laptop.crash(() => damage(`${scene.laptop.databasePath}-wal`, 'Unsent'));
    await scene.advance(2000);

    expect(scene.errorLog).toMatch(/records\.db-wal is damaged.*lost/);
    expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'a' });
  },
);

// The shared-memory file is an index that SQLite can rebuild from the log, and after a regular
// quit the log's content is already in the main file. Garbage in either costs no data then, unlike
// a damaged log after a crash.
test.each([
  ['-shm', 'crash'],
  ['-shm', 'quit'],
  ['-wal', 'quit'],
])('reports a damaged records.db%s after a %s, and loses nothing', async (suffix, end) => {
  const scene = await SyncScene.create();
  scene.write('task', 'task-a', { title: 'Unsent' });
  if (end === 'quit') scene.laptop.stop();

  scene.laptop.crash(() => writeFileSync(scene.laptop.databasePath + suffix, Buffer.alloc(512, 'garbage')));

  expect(scene.errorLog).toContain(`records.db${suffix} was damaged and has been reset`);
  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'Unsent' });
});

test('keeps syncing on a full disk and saves once there is space again', async () => {
  const { scene, limitPages } = await createSceneWithLimit();
  // 20,000 characters need at least five pages of 4,096 bytes, so the file would have to grow.
  const note = 'x'.repeat(20_000);
  limitPages(1);
  scene.write('task', 'task-a', { note });
  await scene.advance(1000);
  expect(scene.errorLog).toContain("Changes can't be written to disk (SQLITE_FULL)");
  expect(scene.stored('task', 'task-a')?.note).toBe(note);
  scene.connection.setDown(true);
  scene.write('task', 'task-b', { title: 'Unsent' });

  limitPages(10_000);
  await scene.advance(5000);
  scene.laptop.crash();

  expect(scene.shown('task', 'task-a')).toMatchObject({ note });
  expect(scene.shown('task', 'task-b')).toMatchObject({ title: 'Unsent', dirty: 1 });
});

test('after a start on a full disk, saves everything once there is space again', async () => {
  const scene = await SyncScene.create();
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { title: 'Earlier run', note: 'Earlier run' });
  scene.laptop.stop();
  scene.connection.setDown(false);
  const error = Object.assign(new Error('database or disk is full'), { code: 'SQLITE_FULL' });
  const open = vi.spyOn(SqliteFile, 'open').mockImplementation(() => {
    throw error;
  });
  scene.laptop.start();
  expect(scene.errorLog).toContain("Changes can't be written to disk (SQLITE_FULL)");
  expect(scene.errorLog).not.toContain(error.stack);
  await scene.advance(6000);
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { note: 'This run' });
  scene.write('task', 'task-b', { title: 'Unsent' });

  open.mockRestore();
  await scene.advance(5000);
  // Once the file opens, the two runs are merged field by field: the title comes from the file,
  // while this run's note replaces the older one.
  const restored = { title: 'Earlier run', note: 'This run' };
  expect(scene.shown('task', 'task-a')).toMatchObject(restored);
  scene.laptop.crash();
  scene.connection.setDown(false);
  await scene.advance(2000);

  expect(scene.stored('task', 'task-a')).toMatchObject(restored);
  expect(scene.stored('task', 'task-b')).toMatchObject({ title: 'Unsent' });
});

test('refetches changes that could not be saved to a full disk on the next launch', async () => {
  const { scene, limitPages } = await createSceneWithLimit();
  const note = 'x'.repeat(20_000);
  limitPages(1);
  await scene.writeOnPhone('task', 'task-a', { note });
  await scene.advance(1);

  scene.laptop.crash();
  // The new connection has no page limit, but the note never reached the file. For the next sync
  // to bring it back, the saved sync date must not be ahead of the saved records, or the service
  // would regard the note as delivered.
  expect(scene.shown('task', 'task-a')).toMatchObject({ note: '' });
  await scene.advance(1);
  expect(scene.shown('task', 'task-a')).toMatchObject({ note });
});

test('only unsynced records remain readable on disk after a sign-out', async () => {
  const scene = await SyncScene.create();
  await scene.writeOnPhone('task', 'task-a', { title: 'Private' });
  await scene.advance(1);
  scene.write('task', 'task-b', { title: 'Unsent' });

  await scene.laptop.session.logout();

  const folder = dirname(scene.laptop.databasePath);
  // Latin-1 maps each byte to one character, so plain text can be found in binary files. The
  // search also covers the log and unused pages, where SQLite may leave the content of deleted
  // rows.
  const text = readdirSync(folder).map((name) => readFileSync(join(folder, name), 'latin1'));
  expect(['Private', 'Unsent'].filter((word) => text.join().includes(word))).toEqual(['Unsent']);
});

test('nothing of a removed account remains on disk', async () => {
  const scene = await SyncScene.create();
  scene.write('task', 'task-b', { title: 'Unsent' });
  await scene.laptop.session.logout();

  expect(scene.laptop.engine.deleteLastUser()).toBe(scene.phone.userId);

  const folder = dirname(scene.laptop.databasePath);
  const text = readdirSync(folder).map((name) => readFileSync(join(folder, name), 'latin1'));
  expect(text.join()).not.toContain('Unsent');
});

test('does not show records left on disk by one user to the next user', async () => {
  const scene = await SyncScene.create();
  scene.laptop.stop();
  scene.laptop.session.login(scene.bob.token);

  scene.laptop.start();

  // Checked before the clock moves, so that records fetched for the new user can't affect the
  // count.
  expect(scene.window.read().task.size).toBe(0);
});

test('a "sync" listener that throws keeps a response neither from the disk nor from other listeners', async () => {
  const scene = await SyncScene.create();
  const later = vi.fn();
  scene.laptop.engine.on('sync', () => {
    throw new Error('Broken listener');
  });
  scene.laptop.engine.on('sync', later);
  await scene.writeOnPhone('task', 'task-a', { title: 'Phone' });
  await scene.advance(1);
  scene.connection.setDown(true);
  scene.write('task', 'task-b', { title: 'Saves the date' });

  scene.laptop.restart();

  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'Phone' });
  expect(later).toHaveBeenCalledOnce();
  expect(scene.errorLog).toContain('Broken listener');
});

test('the service still responds to requests that only read while its disk is full', async () => {
  const { cloud, phone } = await SyncScene.create();
  const run = vi.spyOn(cloud.service.database, 'run').mockImplementation(() => {
    throw new Error('database or disk is full');
  });
  expect((await phone.request('GET', '/me')).status).toBe(200);
  expect((await phone.request('PUT', '/me', { name: 'Anna' })).status).toBe(500);
  run.mockRestore();
  expect((await phone.request('PUT', '/me', { name: 'Anna' })).status).toBe(200);
});

test.each([
  ['the socket', false],
  ['HTTP', true],
])('keeps changes that the service cannot store because its disk is full, over %s', async (_, isHttp) => {
  const scene = await SyncScene.create({ isWebSocketDisabled: isHttp });
  const { database } = scene.cloud.service;
  const limitPages = (count: number) => database.all(`PRAGMA max_page_count = ${count}`);
  limitPages(1);
  scene.write('task', 'task-a', { title: 'A', note: 'x'.repeat(50_000) });
  await scene.advance(20_000);
  expect(scene.errorLog).toContain('database or disk is full');
  // SQLite can roll back a transaction by itself when the disk is full. A second rollback would
  // then fail, and its error would hide the real cause.
  expect(scene.errorLog).not.toContain('rollback');
  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'A', dirty: 1 });

  limitPages(1_000_000);
  await scene.advance(20_000);
  expect(scene.stored('task', 'task-a')).toMatchObject({ title: 'A' });
  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'A', dirty: 0 });
});
