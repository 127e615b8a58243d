import { createHash } from 'node:crypto';
import { closeSync, existsSync, openSync, readFileSync, readSync, rmSync, writeFileSync } from 'node:fs';

const getChecksumPath = (path: string) => `${path}.sha256`;

/** Reuses one small buffer, which is faster than allocating memory for the whole file. */
function computeChecksum(path: string): string {
  const hash = createHash('sha256');
  const buffer = Buffer.allocUnsafe(256 * 1024);
  const file = openSync(path, 'r');
  try {
    for (let size = readSync(file, buffer); size > 0; size = readSync(file, buffer)) {
      hash.update(buffer.subarray(0, size));
    }
  } finally {
    closeSync(file);
  }
  return hash.digest('hex');
}

export function saveChecksum(path: string): void {
  const checksumPath = getChecksumPath(path);
  try {
    writeFileSync(checksumPath, computeChecksum(path), { mode: 0o600 });
  } catch (error) {
    // A full disk leaves part of the checksum, which would make the intact file look altered.
    rmSync(checksumPath, { force: true });
    throw error;
  }
}

/**
 * Compares the file with its saved checksum and deletes the checksum, which the next write would make wrong.
 * There is none after a crash.
 */
export function takeChecksum(path: string): 'match' | 'mismatch' | 'none' {
  const checksumPath = getChecksumPath(path);
  try {
    if (!existsSync(path) || !existsSync(checksumPath)) return 'none';
    return readFileSync(checksumPath, 'utf8') === computeChecksum(path) ? 'match' : 'mismatch';
  } finally {
    rmSync(checksumPath, { force: true, recursive: true });
  }
}
