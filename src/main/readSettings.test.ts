/*
 * Tests `readSettings` with a real temporary folder, since reading the settings also creates the
 * data folder and checks that it is writable.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { readSettings } from './readSettings';

let folder: string;
beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'velmo-settings-'));
  // A regular file, which the last test uses as the parent of a folder that can't be created.
  writeFileSync(join(folder, 'file'), '');
});
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * Supplies the two settings that have no default, so that each test names only what it changes.
 */
const read = (values: Record<string, string>) =>
  readSettings({ VELMO_DATA_DIR: folder, VELMO_SERVICE_URL: 'http://127.0.0.1:4000/', ...values });

test('parses valid settings', () => {
  // `platform` isn't compared, because on macOS and Windows the real system takes precedence over
  // `VELMO_OS`.
  expect(read({ VELMO_HEADLESS: '1', VELMO_DEVTOOLS_PORT: '9222', VELMO_OS: 'mac' })).toMatchObject({
    dataFolder: folder,
    serviceOrigin: 'http://127.0.0.1:4000',
    isHeadless: true,
    devtoolsPort: 9222,
  });
});

test('"localhost" means the address on which the local service listens', () => {
  expect(read({ VELMO_SERVICE_URL: 'http://localhost:4000' }).serviceOrigin).toBe('http://127.0.0.1:4000');
  // Only the complete host name is replaced, not a longer one that starts with it.
  expect(read({ VELMO_SERVICE_URL: 'http://localhost.example' }).serviceOrigin).toBe(
    'http://localhost.example',
  );
});

// `toThrow` looks for a part of the message, so some texts stop before the rejected value. The
// update URL needs an installer beside it, or it would be ignored without a check.
test.each([
  [{ VELMO_OS: 'linux' }, 'VELMO_OS must be "mac" or "win", not "linux"'],
  [{ VELMO_HEADLESS: 'yes' }, 'VELMO_HEADLESS must be 1 or 0, not "yes"'],
  [{ VELMO_DEVTOOLS_PORT: '99999' }, 'VELMO_DEVTOOLS_PORT must be a port from 0 to 65535, not "99999"'],
  [{ VELMO_SERVICE_URL: 'velmo.example' }, 'VELMO_SERVICE_URL must be a URL'],
  [
    { VELMO_UPDATE_FEED_URL: 'http://example.com/feed', VELMO_UPDATE_INSTALLER: 'install' },
    'VELMO_UPDATE_FEED_URL must be an https URL',
  ],
  [{ VELMO_DATA_DIR: 'data' }, 'VELMO_DATA_DIR must be an absolute path, not "data"'],
])('rejects %o with an explanation', (values, text) => {
  expect(() => read(values as Record<string, string>)).toThrow(text);
});

test('the error names a data folder that cannot be created', () => {
  const path = join(folder, 'file/data');
  expect(() => read({ VELMO_DATA_DIR: path })).toThrow(`The data folder ${path} can't be written`);
});
