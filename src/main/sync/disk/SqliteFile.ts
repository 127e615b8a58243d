import { chmodSync } from 'node:fs';
import Database from 'libsql';
import { logError } from '../../../base/logError';
import { saveChecksum, takeChecksum } from './fileChecksum';
import { readCommittedFrameCount } from './readCommittedFrameCount';

type Value = string | number | null;

function openDatabase(path: string): Database.Database {
  try {
    return new Database(path, { timeout: 5000 });
  } catch (cause) {
    throw Object.assign(new Error(`${path} can't be opened`, { cause }), { code: 'SQLITE_CANTOPEN' });
  }
}

function countReadableFrames(database: Database.Database): number {
  const [checkpoint] = database.prepare('PRAGMA wal_checkpoint(PASSIVE)').all() as { log: number }[];
  return checkpoint?.log ?? 0;
}

/** A SQLite database with a cache of prepared statements. */
export class SqliteFile {
  /** Throws if the file cannot be opened or is not a database. */
  static open(path: string, schema: string): SqliteFile {
    const checksum = takeChecksum(path);
    const frameCount = readCommittedFrameCount(path, checksum === 'match');
    const database = openDatabase(path);
    let hasLostCommits: boolean;
    try {
      // SQLite gives the write-ahead log the permissions of the database.
      chmodSync(path, 0o600);
      // With these settings a killed process loses nothing. Only a power failure can lose the latest commits.
      database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL');
      hasLostCommits = frameCount > 0 && countReadableFrames(database) < frameCount;
      if (hasLostCommits) {
        logError(`${path}-wal is damaged. Changes in it that were not synced yet are lost.`, 'SqliteFile');
      }
      database.exec(schema);
    } catch (error) {
      database.close();
      throw error;
    }
    return new SqliteFile(database, path, checksum === 'mismatch' || hasLostCommits);
  }

  private readonly _statements = new Map<string, Database.Statement>();

  constructor(
    private readonly _database: Database.Database,
    private readonly _path: string,
    /** Whether the content has changed since the last use. SQLite doesn't notice damage in a value or the log. */
    readonly wasAltered: boolean,
  ) {}

  all<Row>(sql: string, ...values: Value[]): Row[] {
    return this._prepare(sql).all(values) as Row[];
  }

  /** Like `all`, but returns undefined if the query fails, for example on a corrupt part of the file. */
  allIfReadable<Row>(sql: string, ...values: Value[]): Row[] | undefined {
    try {
      return this.all<Row>(sql, ...values);
    } catch {
      // A statement that has failed cannot be bound again, so remove it from the cache.
      this._statements.delete(sql);
      return undefined;
    }
  }

  run(sql: string, ...values: Value[]): void {
    this._prepare(sql).run(values);
  }

  /** Runs `work` in a transaction, which is rolled back if `work` throws. */
  transact(work: () => void): void {
    this._database.exec('BEGIN IMMEDIATE');
    try {
      work();
      this._database.exec('COMMIT');
    } catch (error) {
      // SQLite has already rolled back if the disk is full.
      if (this._database.inTransaction) this._database.exec('ROLLBACK');
      throw error;
    }
  }

  close(): void {
    // Closing alone doesn't empty the write-ahead log while prepared statements await garbage collection.
    const [checkpoint] = this.allIfReadable<{ busy: number }>('PRAGMA wal_checkpoint(TRUNCATE)') ?? [];
    this._statements.clear();
    this._database.close();
    try {
      if (checkpoint?.busy === 0) saveChecksum(this._path);
    } catch (error) {
      logError(error, 'SqliteFile#close()');
    }
  }

  private _prepare(sql: string): Database.Statement {
    let statement = this._statements.get(sql);
    if (!statement) {
      statement = this._database.prepare(sql);
      this._statements.set(sql, statement);
    }
    return statement;
  }
}
