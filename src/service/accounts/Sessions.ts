import { createHash, randomBytes } from 'node:crypto';
import type { Caller } from '../storage/RecordStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** Who is signed in. Only the tokens' hashes are kept. */
export class Sessions {
  constructor(
    private readonly _database: ServiceDatabase,
    /** The session's token is dead from now on. */
    private readonly _onEnd: (session: number) => void,
  ) {}

  /** Answers the new session's token. */
  start(user: string): string {
    const token = randomBytes(32).toString('base64url');
    this._database.run('INSERT INTO session (tokenHash, user) VALUES (?, ?)', hash(token), user);
    return token;
  }

  find(token: string): Caller | null {
    const sql = 'SELECT id AS session, user FROM session WHERE tokenHash = ?';
    return this._database.first<Caller>(sql, hash(token)) ?? null;
  }

  end(session: number): void {
    this._database.run('DELETE FROM session WHERE id = ?', session);
    this._onEnd(session);
  }

  endAllOf(user: string): void {
    const sessions = this._database.all<{ id: number }>('SELECT id FROM session WHERE user = ?', user);
    for (const { id } of sessions) this.end(id);
  }
}

function hash(token: string): string {
  return createHash('sha256').update(token).digest('base64url');
}
