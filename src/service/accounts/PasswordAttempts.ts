import { ServiceError } from '../http/ServiceError';
import type { ServiceClock } from '../storage/ServiceClock';

const PERIOD_MS = 10 * 60_000;
const MAX_ATTEMPTS = 10;

/** Limits how often each account's password can be guessed. */
export class PasswordAttempts {
  private readonly _attempts = new Map<string, { readonly count: number; readonly endsAt: number }>();

  constructor(private readonly _clock: ServiceClock) {}

  /**
   * Counts an attempt, or throws if there have been too many. Call it before the slow check of the password,
   * or any number of simultaneous attempts would get through.
   */
  add(user: string): void {
    const now = this._clock.now();
    const last = this._attempts.get(user);
    const { count, endsAt } = last && last.endsAt > now ? last : { count: 0, endsAt: now + PERIOD_MS };
    if (count >= MAX_ATTEMPTS) throw new ServiceError(403, 'Too many login attempts');
    this._attempts.set(user, { count: count + 1, endsAt });
  }

  clear(user: string): void {
    this._attempts.delete(user);
  }
}
