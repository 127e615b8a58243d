/*
 * Runs the checksum functions on a real file in a temporary folder, which is removed when the test
 * ends. One test covers equal and altered contents, the other a checksum write that fails.
 */
import { existsSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { saveChecksum, takeChecksum } from './fileChecksum';

function createFile(): string {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-checksum-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const path = join(folder, 'records.db');
  writeFileSync(path, 'records');
  return path;
}

test('a saved checksum tells whether the file has changed since', () => {
  const path = createFile();
  saveChecksum(path);
  expect(takeChecksum(path)).toBe('match');

  // The comparison above deleted the checksum, so without a new one the result would be 'none'.
  saveChecksum(path);
  writeFileSync(path, 'other');
  expect(takeChecksum(path)).toBe('mismatch');
});

// Writing to this device fails as on a full disk. Only Linux has it.
test.skipIf(!existsSync('/dev/full'))(
  'a full disk leaves no partial checksum, so the file counts as unchanged',
  () => {
    const path = createFile();
    symlinkSync('/dev/full', `${path}.sha256`);

    expect(() => saveChecksum(path)).toThrow('ENOSPC');
    // `existsSync` follows links and the device exists, so false shows that the link itself was
    // removed.
    expect(existsSync(`${path}.sha256`)).toBe(false);
    expect(takeChecksum(path)).toBe('none');
  },
);
