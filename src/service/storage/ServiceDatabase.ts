import { dirname } from 'node:path';
import Database from 'libsql';
import { ServiceStartError } from '../ServiceStartError';
import { DatabaseFile } from './DatabaseFile';
import { SCHEMA_CHANGES } from './schemaChanges';

type Value = string | number | Buffer | null;

/** The service's SQLite database. Prepared statements are cached by their SQL text. */
export class ServiceDatabase {
  /** Without a folder, opens an in-memory database. */
  static open(folder: string | undefined, onNotice: (text: string) => void = () => {}): ServiceDatabase {
    const file = folder === undefined ? undefined : DatabaseFile.open(folder, onNotice);
    const database = new ServiceDatabase(new Database(file?.path ?? ':memory:'), file);
    try {
      // Every commit goes straight into the one file that is checked and backed up. SQLite would silently skip
      // the damaged part of a write-ahead log.
      database._database.exec('PRAGMA journal_mode = DELETE; PRAGMA synchronous = NORMAL');
      database._migrate();
    } catch (error) {
      database.close();
      throw error;
    }
    file?.startBackups();
    return database;
  }

  private readonly _statements = new Map<string, Database.Statement>();

  constructor(
    private readonly _database: Database.Database,
    private readonly _file: DatabaseFile | undefined,
  ) {}

  /** Undefined for an in-memory database. */
  get folder(): string | undefined {
    return this._file && dirname(this._file.path);
  }

  all<Row>(sql: string, ...values: Value[]): Row[] {
    return this._prepare(sql).all(values) as Row[];
  }

  first<Row>(sql: string, ...values: Value[]): Row | undefined {
    return this.all<Row>(sql, ...values)[0];
  }

  /** Returns the number of changed rows. */
  run(sql: string, ...values: Value[]): number {
    return this._prepare(sql).run(values).changes;
  }

  /** Returns how many rows have been written since the database was opened. */
  countChanges(): number {
    return this.first<{ count: number }>('SELECT total_changes() AS count')?.count ?? 0;
  }

  /** Runs `work` in a transaction, which is rolled back if it throws. */
  transact<Result>(work: () => Result): Result {
    this._database.exec('BEGIN IMMEDIATE');
    try {
      const result = work();
      this._database.exec('COMMIT');
      return result;
    } catch (error) {
      // SQLite has already rolled back if the disk is full. Another rollback would fail and hide that error.
      if (this._database.inTransaction) this._database.exec('ROLLBACK');
      throw error;
    }
  }

  /** Empties every table except `setting`. */
  clear(): void {
    const tables = this.all<{ name: string }>(
      "SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%' AND name <> 'setting'",
    );
    this.transact(() => {
      for (const { name } of tables) this._database.exec(`DELETE FROM "${name}"`);
    });
  }

  close(): void {
    this._statements.clear();
    this._database.close();
    this._file?.close();
  }

  private _prepare(sql: string): Database.Statement {
    let statement = this._statements.get(sql);
    if (!statement) {
      statement = this._database.prepare(sql);
      this._statements.set(sql, statement);
    }
    return statement;
  }

  private _migrate(): void {
    const version = this.first<{ user_version: number }>('PRAGMA user_version')?.user_version ?? 0;
    if (version > SCHEMA_CHANGES.length) {
      throw new ServiceStartError('The data folder was written by a newer version of the service');
    }
    for (const [index, change] of SCHEMA_CHANGES.entries()) {
      if (index < version) continue;
      this.transact(() => {
        this._database.exec(change);
        this._database.exec(`PRAGMA user_version = ${index + 1}`);
      });
    }
  }
}
