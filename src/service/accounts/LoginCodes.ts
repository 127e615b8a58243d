import { createHash, randomInt } from 'node:crypto';
import { ServiceError } from '../http/ServiceError';
import type { ServiceClock } from '../storage/ServiceClock';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

const LIFETIME = 10 * 60_000;
const MOST_TRIES = 5;

interface CodeRow {
  readonly codeHash: string;
  readonly expiresAt: number;
  readonly wrongTries: number;
  /** Until then wrong tries add up, whatever new codes are asked for. */
  readonly countedUntil: number;
}

/** The mailed codes of a sign-in in two steps, one for each account or phone. */
export class LoginCodes {
  constructor(
    private readonly _database: ServiceDatabase,
    private readonly _clock: ServiceClock,
  ) {}

  /** A new code; throws after too many wrong tries. */
  create(owner: string): string {
    const now = this._clock.now();
    const last = this._find(owner);
    const isCounting = last !== undefined && last.countedUntil > now;
    if (isCounting && last.wrongTries >= MOST_TRIES) throw new ServiceError(403, 'Too many login attempts');
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this._database.run(
      'INSERT OR REPLACE INTO loginCode (owner, codeHash, expiresAt, wrongTries, countedUntil) VALUES (?, ?, ?, ?, ?)',
      owner,
      hash(owner, code),
      now + LIFETIME,
      isCounting ? last.wrongTries : 0,
      isCounting ? last.countedUntil : now + LIFETIME,
    );
    return code;
  }

  /** Takes the code if it is right; it then can't be used again. */
  redeem(owner: string, code: string): boolean {
    const row = this._find(owner);
    if (!row || row.expiresAt <= this._clock.now() || row.wrongTries >= MOST_TRIES) return false;
    if (row.codeHash !== hash(owner, code.trim())) {
      this._database.run('UPDATE loginCode SET wrongTries = wrongTries + 1 WHERE owner = ?', owner);
      return false;
    }
    this._database.run('DELETE FROM loginCode WHERE owner = ?', owner);
    return true;
  }

  private _find(owner: string): CodeRow | undefined {
    return this._database.first<CodeRow>('SELECT * FROM loginCode WHERE owner = ?', owner);
  }
}

function hash(owner: string, code: string): string {
  return createHash('sha256').update(`${owner} ${code}`).digest('base64url');
}
