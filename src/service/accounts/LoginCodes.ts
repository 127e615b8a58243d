import { randomInt } from 'node:crypto';
import { ServiceError } from '../http/ServiceError';
import { hash } from '../storage/hash';
import type { ServiceClock } from '../storage/ServiceClock';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

const LIFETIME_MS = 10 * 60_000;
const MAX_ATTEMPTS = 5;

interface CodeRow {
  readonly codeHash: string;
  readonly expiresAt: number;
  readonly wrongTries: number;
  /** Until this time, failed attempts keep adding up even if a new code is requested. */
  readonly countedUntil: number;
}

/** One-time codes for two-step sign-in and phone verification. Each owner has at most one valid code. */
export class LoginCodes {
  constructor(
    private readonly _database: ServiceDatabase,
    private readonly _clock: ServiceClock,
  ) {}

  /** Replaces the owner's code and returns the new one. Throws after too many failed attempts. */
  create(owner: string): string {
    const now = this._clock.now();
    const last = this._find(owner);
    const isCounting = last !== undefined && last.countedUntil > now;
    if (isCounting && last.wrongTries >= MAX_ATTEMPTS) throw new ServiceError(403, 'Too many login attempts');
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this._database.run(
      'INSERT OR REPLACE INTO loginCode (owner, codeHash, expiresAt, wrongTries, countedUntil) VALUES (?, ?, ?, ?, ?)',
      owner,
      hash(`${owner} ${code}`),
      now + LIFETIME_MS,
      isCounting ? last.wrongTries : 0,
      isCounting ? last.countedUntil : now + LIFETIME_MS,
    );
    return code;
  }

  /** Returns whether the code is valid. A valid code is deleted, so it can be used only once. */
  redeem(owner: string, code: string): boolean {
    const row = this._find(owner);
    if (!row || row.expiresAt <= this._clock.now() || row.wrongTries >= MAX_ATTEMPTS) return false;
    if (row.codeHash !== hash(`${owner} ${code.trim()}`)) {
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
