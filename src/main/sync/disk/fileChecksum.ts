import { createHash } from 'node:crypto';
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

const getChecksumPath = (path: string) => `${path}.sha256`;

const computeChecksum = (path: string) => createHash('sha256').update(readFileSync(path)).digest('hex');

export function saveChecksum(path: string): void {
  writeFileSync(getChecksumPath(path), computeChecksum(path), { mode: 0o600 });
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
