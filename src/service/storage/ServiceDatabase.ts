import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { ServiceStartError } from '../ServiceStartError';
import { SCHEMA_CHANGES } from './schemaChanges';

type Value = string | number | Buffer | null;

/** The service's SQLite database. Prepared statements are cached by their SQL text. */
export class ServiceDatabase {
  /** Without a folder, opens an in-memory database. */
  static open(folder: string | undefined): ServiceDatabase {
    const database = new ServiceDatabase(openFile(folder));
    database._migrate();
    return database;
  }

  private readonly _statements = new Map<string, Database.Statement>();

  constructor(private readonly _database: Database.Database) {}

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

  /** Runs `work` in a transaction, which is rolled back if it throws. */
  transact<Result>(work: () => Result): Result {
    return this._database.transaction(work).immediate();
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

function openFile(folder: string | undefined): Database.Database {
  if (folder === undefined) return new Database(':memory:');
  try {
    mkdirSync(folder, { recursive: true });
    const database = new Database(join(folder, 'service.db'));
    // With these settings commits don't wait for the disk, but still survive if the process is killed.
    database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL');
    return database;
  } catch (cause) {
    throw new ServiceStartError(`The data folder ${folder} can't be written`, { cause });
  }
}
