/*
 * Checks, with a real folder and database, that a failed write leaves its key usable for another
 * attempt.
 */
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { ServiceDatabase } from '../storage/ServiceDatabase';
import { FileStore } from './FileStore';

test('an upload can be repeated if it was interrupted before its file had its name', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-service-'));
  const database = ServiceDatabase.open(folder);
  // Registered before the first assertion, so that the folder is also removed when the test fails.
  onTestFinished(() => {
    database.close();
    rmSync(folder, { recursive: true, force: true });
  });
  const files = new FileStore(database);
  const key = files.reserve('a.txt', 'text/plain');

  // A file can't take the name of a folder, so the upload ends where a crash would end it.
  const obstacle = join(folder, 'files', key);
  mkdirSync(obstacle, { recursive: true });
  // The rename in `store` throws before the checksum is saved, so the key still counts as
  // reserved.
  expect(() => files.write(key, 'hello')).toThrow();
  rmSync(obstacle, { recursive: true });

  expect(files.write(key, 'hello')).toBe(true);
  // `find` compares the content with its checksum first.
  expect(await files.find(key)).toMatchObject({ name: 'a.txt', size: 5 });
});
