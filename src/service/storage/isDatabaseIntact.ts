import Database from 'libsql';

/**
 * One script that fails on damage. A query's prepared statement would keep the file open until it is garbage
 * collected, and Windows can't rename an open file.
 */
const CHECK = `
  CREATE TEMP TABLE verdict (isIntact CHECK (isIntact));
  INSERT INTO verdict SELECT integrity_check = 'ok' FROM pragma_integrity_check;
  INSERT INTO verdict SELECT 0 FROM record WHERE NOT json_valid(data) OR NOT json_valid(stamps);
`;

/** An empty file doesn't count as intact. Throws for errors that say nothing about the file's content. */
export function isDatabaseIntact(path: string): boolean {
  let database: Database.Database | undefined;
  try {
    database = new Database(path);
    database.exec(CHECK);
    return true;
  } catch (error) {
    if (/^SQLITE_(BUSY|LOCKED|FULL|NOMEM)/.test((error as { code?: string }).code ?? '')) throw error;
    return false;
  } finally {
    database?.close();
  }
}
