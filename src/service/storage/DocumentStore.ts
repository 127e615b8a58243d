import type { ServiceDatabase } from './ServiceDatabase';

/** Stores JSON documents that are not synced, such as forms. Clients fetch them with REST requests. */
export class DocumentStore<Data extends object> {
  constructor(
    private readonly _database: ServiceDatabase,
    private readonly _kind: string,
  ) {}

  /** Returns documents in creation order. `owner` is the key of a user, workspace or board. */
  list(owner: string): Data[] {
    return this._database
      .all<{ data: string }>(
        'SELECT data FROM document WHERE kind = ? AND owner = ? ORDER BY rowid',
        this._kind,
        owner,
      )
      .map(({ data }) => JSON.parse(data));
  }

  find(id: string): { readonly owner: string; readonly data: Data } | null {
    const sql = 'SELECT owner, data FROM document WHERE kind = ? AND id = ?';
    const row = this._database.first<{ owner: string; data: string }>(sql, this._kind, id);
    return row ? { owner: row.owner, data: JSON.parse(row.data) } : null;
  }

  save(owner: string, id: string, data: Data): void {
    this._database.run(
      `INSERT INTO document (kind, id, owner, data) VALUES (?, ?, ?, ?)
       ON CONFLICT (kind, id) DO UPDATE SET owner = excluded.owner, data = excluded.data`,
      this._kind,
      id,
      owner,
      JSON.stringify(data),
    );
  }

  delete(id: string): void {
    this._database.run('DELETE FROM document WHERE kind = ? AND id = ?', this._kind, id);
  }
}
