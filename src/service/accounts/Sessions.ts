import { createHash, randomBytes } from 'node:crypto';
import { hash } from '../storage/hash';
import type { Caller } from '../storage/RecordStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** The sessions of signed-in users. Only hashes of the tokens are stored. */
export class Sessions {
  constructor(
    private readonly _database: ServiceDatabase,
    /** Called after a session's token has been revoked. */
    private readonly _onEnd: (session: number) => void,
  ) {}

  /**
   * Returns the new session's token. Sessions with the same user and `clientId` count as one device; without
   * a `clientId`, the session counts as a separate device.
   */
  start(user: string, clientId = ''): string {
    const token = randomBytes(32).toString('base64url');
    const device = createHash('sha256')
      .update(`${user} ${clientId || token}`)
      .digest()
      .readUIntBE(0, 6);
    const sql = 'INSERT INTO session (tokenHash, user, device) VALUES (?, ?, ?)';
    this._database.run(sql, hash(token), user, device);
    return token;
  }

  find(token: string): Caller | null {
    const sql = 'SELECT id AS session, user, device FROM session WHERE tokenHash = ?';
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
