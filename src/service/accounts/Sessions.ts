import { createHash, randomBytes } from 'node:crypto';
import { ErrorCode } from '../http/ErrorCode';
import { DocumentStore } from '../storage/DocumentStore';
import { hash } from '../storage/hash';
import type { Caller } from '../storage/RecordStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

type EndReason = ErrorCode.PASSWORD_CHANGED | ErrorCode.EMAIL_CHANGED | ErrorCode.ACCOUNT_REMOVED;

/** The sessions of signed-in users. Only hashes of the tokens are stored. */
export class Sessions {
  /** Why the service has ended a session, by the hash of its token, until the client asks. */
  private readonly _endReasons: DocumentStore<{ readonly reason: EndReason }>;

  constructor(
    private readonly _database: ServiceDatabase,
    /** Called after a session's token has been revoked. */
    private readonly _onEnd: (session: number) => void,
  ) {
    this._endReasons = new DocumentStore(_database, 'endedSession');
  }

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

  endAllOf(user: string, reason: EndReason): void {
    const sql = 'SELECT id, tokenHash FROM session WHERE user = ?';
    for (const { id, tokenHash } of this._database.all<{ id: number; tokenHash: string }>(sql, user)) {
      this._endReasons.save(user, tokenHash, { reason });
      this.end(id);
    }
  }

  /** Returns why the service has ended the token's session. It forgets the reason, because it is needed only once. */
  takeEndReason(token: string): ErrorCode {
    const id = hash(token);
    const reason = this._endReasons.find(id)?.data.reason;
    if (reason) this._endReasons.delete(id);
    return reason ?? ErrorCode.UNSPECIFIED;
  }
}
