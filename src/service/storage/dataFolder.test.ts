/*
 * Launches the real service on temporary data folders, changes their files between launches, and
 * checks what a client can still read afterwards. Most tests create an account with one label,
 * close the service, damage, copy or edit files, and start again on the same folder. The result is
 * judged from outside, by the notices of the new launch and by what a device with the old token
 * pulls. A service has to be closed before its folder is started again, because a running one
 * keeps the folder locked.
 */
import { once } from 'node:events';
import { chmodSync, cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'libsql';
import { expect, onTestFinished, test, vi } from 'vitest';
import { startService } from '../startService';
import { FILE_DAMAGES } from '../testing/FILE_DAMAGES';
import { TestDevice } from '../testing/TestDevice';
import { ServiceDatabase } from './ServiceDatabase';
import { SCHEMA_CHANGES } from './schemaChanges';

const LABEL = 'Groceries';

/**
 * Vitest runs these hooks in reverse order. A service started later in the folder is therefore
 * closed before the folder is deleted.
 */
function createFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-service-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

/** Takes a new port by default, so that `fetch` reuses no connection to a closed service. */
async function start(dataFolder: string, options: { port?: number } = { port: 0 }) {
  const notices: string[] = [];
  const onNotice = (text: string) => notices.push(text);
  const service = await startService({ ...options, dataFolder, hasTestControls: true, onNotice });
  // Remembers the first call, so a test can close the service itself and the hook at the end
  // merely gets the same promise.
  let closing: Promise<void> | undefined;
  const close = () => (closing ??= service.close());
  onTestFinished(close);
  return { origin: service.origin, notices, close };
}

async function startWithAccount() {
  const folder = createFolder();
  const service = await start(folder);
  const device = await TestDevice.signIn(service.origin);
  await device.push({ label: [{ id: 'label', name: LABEL }] });
  return { ...service, folder, device };
}

/**
 * Takes over only the token. Whatever the new device holds must have come from the service, not
 * from the memory of the old device.
 */
async function connectAgain(origin: string, { token }: TestDevice): Promise<TestDevice> {
  const device = new TestDevice(origin, token);
  await device.pull();
  return device;
}

/**
 * If nothing matches, the pattern itself becomes the file name, so the file operation that follows
 * fails with an error that shows what was sought.
 */
function findFile(folder: string, pattern: RegExp): string {
  return join(folder, readdirSync(folder).find((name) => pattern.test(name)) ?? String(pattern));
}

/**
 * The `$` matters, because the names of the backups begin with the same text.
 */
const DATABASE = /^service\.db$/;
const BACKUP = /^service\.db\.backup-/;

const DAMAGES = Object.entries({ ...FILE_DAMAGES, deleted: (path: string) => rmSync(path) });

// Each kind of damage yields two rows, one that hits the database and one that hits the backup.
// For example, `deleted` expects "missing … has been restored" in the first and "missing … a new
// backup is made" in the second.
test.each(
  DAMAGES.flatMap(
    ([how, damage]) =>
      [
        [
          'database',
          how,
          DATABASE,
          damage,
          /service\.db is (damaged and was renamed|missing).*has been restored/,
        ],
        ['backup', how, BACKUP, damage, /backup .* is (damaged|missing).*a new backup is made/],
      ] as const,
  ),
)('a new account survives when the %s is %s', async (_, __, file, damage, notice) => {
  const { folder, device, close } = await startWithAccount();
  await close();

  // The second round shows that the repair left a database and a backup that are both good.
  for (let round = 0; round < 2; round++) {
    damage(findFile(folder, file), LABEL);
    const service = await start(folder);
    // Comparing the whole array also rules out a second notice, such as one about the other file.
    expect(service.notices).toEqual([expect.stringMatching(notice)]);
    expect((await connectAgain(service.origin, device)).get('label', 'label')?.name).toBe(LABEL);
    await service.close();
  }
});

test.each(DAMAGES)(
  'does not start empty when the database is %s and the backup is damaged',
  async (_, damage) => {
    const { folder, close } = await startWithAccount();
    await close();
    // This is how the stored JSON of the label begins, because `RecordChanges#create` puts `id`
    // into `data` first.
    damage(findFile(folder, DATABASE), '{"id":"label"');
    FILE_DAMAGES.overwritten(findFile(folder, BACKUP));
    const readAll = () =>
      readdirSync(folder).map((name) => [name, readFileSync(join(folder, name), 'base64')]);
    const before = readAll();

    await expect(start(folder)).rejects.toThrow('there is no usable backup');

    // Names and contents must both match, so a refused start may neither rename the damaged
    // database nor leave a new, empty one behind.
    expect(readAll()).toEqual(before);
  },
);

test('after a crash, keeps the changes that are newer than the backup, which is updated while running', async () => {
  // Has to precede the launch, so that timers set by the service are fake and fire only on demand.
  // Only these two functions are replaced, which leaves the rest of the event loop running for the
  // requests.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const { folder, device } = await startWithAccount();
  const copyAsIfKilled = () => {
    const copy = createFolder();
    cpSync(folder, copy, { recursive: true });
    return copy;
  };
  const beforeBackup = copyAsIfKilled();
  // No `await` separates this from the next copy, so the backup has to be finished when the
  // timer's callback returns.
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
  const afterBackup = copyAsIfKilled();
  // Leaves the backup as the only source of the label in this copy.
  FILE_DAMAGES.overwritten(findFile(afterBackup, DATABASE));

  for (const [copy, noticeCount] of [
    [beforeBackup, 0],
    [afterBackup, 1],
  ] as const) {
    const { origin, notices } = await start(copy);
    expect(notices).toHaveLength(noticeCount);
    expect((await connectAgain(origin, device)).get('label', 'label')?.name).toBe(LABEL);
  }
});

test('damage while the service runs does not replace the good backup', async () => {
  const { folder, device, close } = await startWithAccount();
  await close();
  const running = await start(folder);
  FILE_DAMAGES['cut in half'](findFile(folder, DATABASE));
  await running.close();
  // Read after closing, because the array is still being filled while the service shuts down.
  expect(running.notices).toEqual([expect.stringContaining('was not updated')]);

  const { origin } = await start(folder);
  expect((await connectAgain(origin, device)).get('label', 'label')?.name).toBe(LABEL);
});

test('moves to another port if its own is taken, and clients get the new URLs of their files', async () => {
  const { folder, device, origin, close } = await startWithAccount();
  await device.push({
    task: [{ id: 'task', categoryId: device.all('category')[0]?.id }],
    attachment: [{ id: 'file', globalTaskId: 'task', url: `${origin}/files/key` }],
  });
  await close();
  // The port is free only once the service has closed.
  const intruder = createServer().listen(Number(new URL(origin).port), '127.0.0.1');
  onTestFinished(() => void intruder.close());
  await once(intruder, 'listening');

  // The empty object replaces the default `{ port: 0 }`, so the service chooses the port by its
  // own rules.
  const moved = await start(folder, {});

  expect(moved.notices).toEqual([expect.stringContaining('is taken by another program')]);
  const sameDevice = new TestDevice(moved.origin, device.token);
  // Continues where the old device stopped. Its store is empty, so it finds the attachment only if
  // this pull delivers it.
  sameDevice.lastUpdateDate = device.lastUpdateDate;
  await sameDevice.pull();
  expect(sameDevice.get('attachment', 'file')?.url).toBe(`${moved.origin}/files/key`);
});

test('the database, which blocks all requests while it is backed up, contains no uploaded file', async () => {
  const { folder, device, close } = await startWithAccount();
  const size = 3_000_000;
  const query = 'S3ObjectType=video/mp4&S3ObjectName=a.mp4&UploadType=attachment';
  const { body } = await device.request('GET', `/me/request_s3_presigned_post?${query}`);
  const form = new FormData();
  form.append('key', body.fields.key);
  form.append('file', new Blob([new Uint8Array(size)]));
  expect((await fetch(body.url, { method: 'POST', body: form })).ok).toBe(true);
  expect(statSync(findFile(folder, DATABASE)).size).toBeLessThan(size);
  await close();

  // An earlier version of the service stored files in the database.
  const database = ServiceDatabase.open(folder);
  database.run(
    "INSERT INTO file (key, name, mimeType, bytes) VALUES ('old', 'a.txt', 'text/plain', ?)",
    Buffer.from('hello'),
  );
  database.close();
  const again = await start(folder);
  const read = async (key: string) => (await fetch(`${again.origin}/files/${key}`)).text();
  expect(await read('old')).toBe('hello');
  FILE_DAMAGES.overwritten(join(folder, 'files', body.fields.key));
  // The uploaded bytes are all zero, and each decodes to one NUL character.
  expect(await read(body.fields.key)).toBe('\0'.repeat(size));
});

test('cards that an earlier version stored lose their former owners and deleted tags', async () => {
  const { folder, device, close } = await startWithAccount();
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await device.push({
    section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
    tag: ['old', 'red'].map((id) => ({ id, boardId: 'plan', name: id })),
    card: ['both', 'former', 'untouched'].map((id) => ({ id, sectionId: 'open', name: id })),
  });
  await device.post('/me/tags/delete', { tagId: 'old' });
  await device.pull();
  await close();
  // Writes to the rows directly, so `changedAt` and the stamps stay as they were and the edits
  // alone don't cause a resend.
  const database = new Database(findFile(folder, DATABASE));
  const assign = database.prepare(
    "UPDATE record SET data = json_set(data, '$.owners', json(?), '$.tags', json(?)) WHERE key = ?",
  );
  assign.run(JSON.stringify(['former', device.userId]), '["old", "red"]', 'card/both');
  assign.run('["former"]', '["old"]', 'card/former');
  // Runs the change by hand, because `_migrate` skips those below the stored `user_version`. It
  // should reduce the owners of `both` from `former` and the user to the user alone.
  database.exec(SCHEMA_CHANGES[5] as string);
  database.close();

  const again = new TestDevice((await start(folder)).origin, device.token);
  again.lastUpdateDate = device.lastUpdateDate;
  await again.pull();

  expect(again.get('card', 'both')).toMatchObject({ owners: [device.userId], tags: ['red'] });
  expect(again.get('card', 'former')).toMatchObject({ owners: [], tags: [] });
  // The device had pulled this card before, so its absence shows that the change marked only the
  // cards it altered.
  expect(again.get('card', 'untouched')).toBeUndefined();
});

test('a second service refuses a folder that is in use', async () => {
  const folder = createFolder();
  await start(folder);
  await expect(start(folder)).rejects.toThrow('Another local service is using the data folder');
});

test.skipIf(process.platform === 'win32').each([
  ['a folder of the user', 0o755, 0o700],
  ['a folder that all users share', 0o1777, 0o1777],
])('in %s, other users can read neither the database nor its backup', async (_, before, after) => {
  const folder = createFolder();
  // `mkdtempSync` creates a private folder, so without this the first row would pass even if the
  // service never restricted access.
  chmodSync(folder, before);
  await start(folder);
  const paths = [folder, findFile(folder, DATABASE), findFile(folder, BACKUP)];
  // The mask drops the file type but keeps the sticky bit. With 0o1777 the folder stays open, and
  // only the 0o600 of the files keeps others out.
  expect(paths.map((path) => statSync(path).mode & 0o7777)).toEqual([after, 0o600, 0o600]);
});
