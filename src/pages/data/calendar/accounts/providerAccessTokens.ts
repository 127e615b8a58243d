import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';

interface RenewedToken {
  readonly current: string;
  /** Tokens that have expired. Several copies of an account's record can be in use, with different tokens. */
  readonly expired: ReadonlySet<string | undefined>;
}

/**
 * Tokens that were renewed after the account's record was read, by the account's ID. Requests outside React
 * need them too, and must not continue with a token that another request has found to be expired.
 */
const renewedTokens = new Map<string, RenewedToken>();

/** Call this for each request, so that a repeated request uses the renewed token. */
export function getProviderAccessToken({ id, accessToken }: CalendarProviderRecord): string {
  const renewed = renewedTokens.get(id);
  return (renewed?.expired.has(accessToken) ? renewed.current : accessToken) ?? '';
}

export function updateProviderAccessToken(
  { id, accessToken }: CalendarProviderRecord,
  renewedToken: string,
): void {
  const last = renewedTokens.get(id);
  const expired = new Set([...(last?.expired ?? []), last?.current, accessToken]);
  // The service can return the same token if another request has just renewed it.
  expired.delete(renewedToken);
  renewedTokens.set(id, { current: renewedToken, expired });
}

export function forgetProviderAccessTokens(): void {
  renewedTokens.clear();
}
