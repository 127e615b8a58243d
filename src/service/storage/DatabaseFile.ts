import { createHash } from 'node:crypto';
import {
  chmodSync,
  closeSync,
  constants,
  copyFileSync,
  existsSync,
  fsyncSync,
  openSync,
  readdirSync,
  readSync,
  renameSync,
  rmSync,
  statSync,
} from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { ServiceStartError } from '../ServiceStartError';
import { claimDataFolder } from './claimDataFolder';
import { isDatabaseIntact } from './isDatabaseIntact';
import { SCHEMA_CHANGES } from './schemaChanges';

const FILE_NAME = 'service.db';
/** Followed by the checksum of the backup's content, so that a backup can be verified without another file. */
const BACKUP_PREFIX = `${FILE_NAME}.backup-`;
/** The database itself and the files that SQLite may keep beside it. */
const SQLITE_SUFFIXES = ['-journal', '-wal', '-shm', ''];

const MIN_BACKUP_INTERVAL_MS = 10_000;
/** A backup blocks the service, so the interval grows to this multiple of the time that the last one took. */
const BACKUP_INTERVAL_FACTOR = 100;

interface Backup {
  readonly path: string;
  readonly checksum: string;
  readonly changeCounter: number;
}

/**
 * Guards the file of the service's database, which may hold the only complete copy of the user's data: keeps
 * a backup, and restores it if the file is damaged. An empty database in place of a damaged one would sign
 * the clients out, and they would delete their own copies.
 */
export class DatabaseFile {
  /** Makes sure that `path` is an intact database, or throws. `onNotice` is told about every repair. */
  static open(folder: string, onNotice: (text: string) => void): DatabaseFile {
    const file = new DatabaseFile(folder, onNotice, claimDataFolder(folder, onNotice));
    try {
      file._prepare();
    } catch (cause) {
      file._unlock();
      if (cause instanceof ServiceStartError) throw cause;
      throw new ServiceStartError(`${file.path} can't be opened: ${(cause as Error).message}`, { cause });
    }
    return file;
  }

  readonly path: string;
  private _backup: Backup | undefined;
  private _timer: NodeJS.Timeout | undefined;
  private _hasBackupFailed = false;

  constructor(
    private readonly _folder: string,
    private readonly _onNotice: (text: string) => void,
    private readonly _unlock: () => void,
  ) {
    this.path = join(_folder, FILE_NAME);
  }

  /** Updates the backup now and then at intervals. The database must not use a write-ahead log. */
  startBackups(): void {
    const startTime = performance.now();
    this._backUp();
    const delay = Math.max(MIN_BACKUP_INTERVAL_MS, (performance.now() - startTime) * BACKUP_INTERVAL_FACTOR);
    this._timer = setTimeout(() => this.startBackups(), delay).unref();
  }

  close(): void {
    if (this._timer) this._backUp();
    clearTimeout(this._timer);
    this._timer = undefined;
    this._unlock();
  }

  private get _temporaryPath(): string {
    return `${this.path}.new`;
  }

  private _prepare(): void {
    const backups = this._listBackups();
    const exists = existsSync(this.path);
    if (!exists && backups.length === 0) {
      this._create();
      return;
    }
    this._backup = backups.flatMap(verifyBackup).sort((a, b) => b.changeCounter - a.changeCounter)[0];
    if (exists) chmodSync(this.path, 0o600);
    if (!exists || !this._isIntact()) {
      this._restore(exists);
    } else if (!this._backup) {
      const state = backups.length > 0 ? 'damaged' : 'missing';
      this._onNotice(
        `The backup of ${this.path} is ${state}. The database is intact, so a new backup is made.`,
      );
    }
  }

  /** Creates the tables under another name first, so that an empty database always means damage. */
  private _create(): void {
    this._removeTemporaryFile();
    const database = new Database(this._temporaryPath);
    try {
      chmodSync(this._temporaryPath, 0o600);
      database.exec(`BEGIN; ${SCHEMA_CHANGES[0]} PRAGMA user_version = 1; COMMIT`);
    } finally {
      database.close();
    }
    renameSync(this._temporaryPath, this.path);
  }

  /**
   * SQLite's own check misses a changed byte inside a value. The backup reveals that too, unless there were
   * commits after it, which is only so after a crash.
   */
  private _isIntact(): boolean {
    if (!isDatabaseIntact(this.path)) return false;
    return !this._isBackupCurrent() || computeChecksum(this.path) === this._backup?.checksum;
  }

  private _restore(exists: boolean): void {
    const problem = `${this.path} is ${exists ? 'damaged' : 'missing'}`;
    if (!this._backup) {
      throw new ServiceStartError(
        `${problem}, and there is no usable backup. Put back a copy of the data folder, ` +
          'or move the folder away to start with no data.',
      );
    }
    const damagedPath = `${this.path}.damaged-${Date.now()}`;
    for (const suffix of SQLITE_SUFFIXES) {
      if (existsSync(this.path + suffix)) renameSync(this.path + suffix, damagedPath + suffix);
    }
    this._copyToTemporaryFile(this._backup.path);
    renameSync(this._temporaryPath, this.path);
    const time = statSync(this._backup.path).mtime.toLocaleString();
    this._onNotice(
      `${problem}${exists ? ` and was renamed to ${damagedPath}` : ''}. Its backup of ${time} has been restored.`,
    );
  }

  private _backUp(): void {
    try {
      if (this._isBackupCurrent()) return;
      // Transactions are synchronous, so the file is consistent whenever other code runs.
      this._copyToTemporaryFile(this.path);
      if (!isDatabaseIntact(this._temporaryPath)) throw new Error('the database is damaged');
      const checksum = computeChecksum(this._temporaryPath);
      const path = join(this._folder, BACKUP_PREFIX + checksum);
      renameSync(this._temporaryPath, path);
      this._backup = { path, checksum, changeCounter: readChangeCounter(path) };
      for (const old of this._listBackups()) if (old !== path) rmSync(old, { recursive: true });
      this._hasBackupFailed = false;
    } catch (error) {
      this._removeTemporaryFile();
      if (!this._hasBackupFailed)
        this._onNotice(`The backup of ${this.path} was not updated: ${(error as Error).message}`);
      this._hasBackupFailed = true;
    }
  }

  private _isBackupCurrent(): boolean {
    return readChangeCounter(this.path) === this._backup?.changeCounter;
  }

  private _listBackups(): string[] {
    return readdirSync(this._folder)
      .filter((name) => name.startsWith(BACKUP_PREFIX))
      .map((name) => join(this._folder, name));
  }

  private _copyToTemporaryFile(source: string): void {
    this._removeTemporaryFile();
    copyFileSync(source, this._temporaryPath, constants.COPYFILE_FICLONE);
    withFile(this._temporaryPath, 'r+', fsyncSync);
  }

  private _removeTemporaryFile(): void {
    for (const suffix of SQLITE_SUFFIXES)
      rmSync(this._temporaryPath + suffix, { force: true, recursive: true });
  }
}

/** Returns the backup in an array, which is empty if the backup is damaged or unreadable. */
function verifyBackup(path: string): Backup[] {
  try {
    const checksum = computeChecksum(path);
    if (!path.endsWith(BACKUP_PREFIX + checksum)) return [];
    return [{ path, checksum, changeCounter: readChangeCounter(path) }];
  } catch {
    return [];
  }
}

/** SQLite increments this field of the file's header with every commit. */
function readChangeCounter(path: string): number {
  const field = Buffer.alloc(4);
  withFile(path, 'r', (file) => readSync(file, field, { position: 24 }));
  return field.readUInt32BE();
}

/** Reads in chunks, because the database can be large. */
function computeChecksum(path: string): string {
  const hash = createHash('sha256');
  const chunk = Buffer.alloc(2 ** 20);
  withFile(path, 'r', (file) => {
    for (let size = readSync(file, chunk); size > 0; size = readSync(file, chunk)) {
      hash.update(chunk.subarray(0, size));
    }
  });
  return hash.digest('hex').slice(0, 16);
}

function withFile(path: string, flags: string, work: (file: number) => void): void {
  const file = openSync(path, flags);
  try {
    work(file);
  } finally {
    closeSync(file);
  }
}
