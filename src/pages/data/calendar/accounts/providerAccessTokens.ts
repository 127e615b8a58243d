import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';

/**
 * Tokens that were renewed after the account's record was read, by the account's ID. Requests outside React
 * need them too, and must not continue with a token that another request has found to be expired.
 */
const renewedTokens = new Map<string, { readonly replaced: string | undefined; readonly current: string }>();

/** Call this for each request, so that a repeated request uses the renewed token. */
export function getProviderAccessToken({ id, accessToken }: CalendarProviderRecord): string {
  const renewed = renewedTokens.get(id);
  // A record with another token than the replaced one was read later.
  return (renewed && renewed.replaced === accessToken ? renewed.current : accessToken) ?? '';
}

export function updateProviderAccessToken(
  { id, accessToken }: CalendarProviderRecord,
  renewedToken: string,
): void {
  renewedTokens.set(id, { replaced: accessToken, current: renewedToken });
}

export function forgetProviderAccessTokens(): void {
  renewedTokens.clear();
}
