import Database from 'libsql';

type Value = string | number | null;

function openDatabase(path: string): Database.Database {
  try {
    return new Database(path, { timeout: 5000 });
  } catch (cause) {
    throw Object.assign(new Error(`${path} can't be opened`, { cause }), { code: 'SQLITE_CANTOPEN' });
  }
}

/** One database file. Statements are prepared once and kept by their text. */
export class SqliteFile {
  /** Fails when the file can't be opened or is no database. */
  static open(path: string, schema: string): SqliteFile {
    const database = openDatabase(path);
    try {
      // A killed process loses nothing; only a power cut can cost the last moments.
      database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL');
      database.exec(schema);
    } catch (error) {
      database.close();
      throw error;
    }
    return new SqliteFile(database);
  }

  private readonly _statements = new Map<string, Database.Statement>();

  constructor(private readonly _database: Database.Database) {}

  all<Row>(sql: string, ...values: Value[]): Row[] {
    return this._prepare(sql).all(values) as Row[];
  }

  /** Undefined where the rows lie in a damaged part of the file. */
  allIfReadable<Row>(sql: string, ...values: Value[]): Row[] | undefined {
    try {
      return this.all<Row>(sql, ...values);
    } catch {
      // A statement that has failed refuses new values.
      this._statements.delete(sql);
      return undefined;
    }
  }

  run(sql: string, ...values: Value[]): void {
    this._prepare(sql).run(values);
  }

  /** All of it happens, or nothing. */
  transact(work: () => void): void {
    this._database.exec('BEGIN IMMEDIATE');
    try {
      work();
      this._database.exec('COMMIT');
    } catch (error) {
      // A full disk has ended the transaction already.
      if (this._database.inTransaction) this._database.exec('ROLLBACK');
      throw error;
    }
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
}
