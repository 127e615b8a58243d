import { accessSync, chmodSync, constants, mkdirSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { ServiceStartError } from '../ServiceStartError';

/** The service of the previous launch may still be writing its backup. */
const LOCK_TIMEOUT_MS = 5000;

/** Marks folders such as /tmp, which all users share. */
const STICKY_BIT = 0o1000;

/**
 * Creates the folder, closes it to other users and locks it against a second service. Returns the function
 * that unlocks it.
 */
export function claimDataFolder(folder: string, onNotice: (text: string) => void): () => void {
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const { mode, uid } = statSync(folder);
    if (uid === process.getuid?.() && !(mode & STICKY_BIT)) chmodSync(folder, mode & 0o700);
    accessSync(folder, constants.W_OK);
  } catch (cause) {
    throw new ServiceStartError(`The data folder ${folder} can't be written`, { cause });
  }

  const path = join(folder, 'service.lock');
  try {
    return lock(path);
  } catch (cause) {
    if ((cause as { code?: string }).code === 'SQLITE_BUSY') {
      throw new ServiceStartError(`Another local service is using the data folder ${folder}`, { cause });
    }
    rmSync(path, { force: true, recursive: true });
    onNotice(`${path} was damaged and has been replaced. It holds no data.`);
    return lock(path);
  }
}

/**
 * Node has no file locks, so this holds a transaction on an empty database. The system releases it if the
 * process is killed.
 */
function lock(path: string): () => void {
  const database = new Database(path, { timeout: LOCK_TIMEOUT_MS });
  try {
    database.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE');
  } catch (error) {
    database.close();
    throw error;
  }
  return () => database.close();
}
