import { existsSync, readFileSync, statSync } from 'node:fs';
import { endianness } from 'node:os';
import { logError } from '../../../base/logError';

/** The index of the log starts with two copies of this header, in the computer's byte order. */
const INDEX_HEADER = { size: 48, version: 3_007_000, frameCountOffset: 16 };

/**
 * Returns how many frames SQLite had committed to the database's write-ahead log when it was last used.
 * SQLite silently skips the damaged part of a log, so only this count reveals the loss. Call it before opening
 * the database, which resets the log's files; damage that costs no data is reported here.
 */
export function readCommittedFrameCount(path: string, wasClosedCleanly: boolean): number {
  const [logPath, indexPath] = [`${path}-wal`, `${path}-shm`];
  if (wasClosedCleanly && existsSync(logPath) && statSync(logPath).size > 0) reportReset(logPath);

  const index = existsSync(indexPath) ? readFileSync(indexPath) : Buffer.alloc(0);
  const { size, version, frameCountOffset } = INDEX_HEADER;
  const [header, copy] = [index.subarray(0, size), index.subarray(size, 2 * size)];
  // SQLite had not written the header yet.
  if (header.every((byte) => byte === 0)) return 0;
  const read = (offset: number) => header[endianness() === 'LE' ? 'readUInt32LE' : 'readUInt32BE'](offset);
  if (header.equals(copy) && read(0) === version) return read(frameCountOffset);
  reportReset(indexPath);
  return 0;
}

function reportReset(path: string): void {
  logError(`${path} was damaged and has been reset. It holds no data.`, 'SqliteFile');
}
