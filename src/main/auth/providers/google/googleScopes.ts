import { AuthGoogleScope } from '../../../../model/enums/AuthGoogleScope';

export const GOOGLE_CONTACTS_SCOPES = [
  AuthGoogleScope.CONTACTS_READONLY,
  AuthGoogleScope.CONTACTS_OTHER_READONLY,
  AuthGoogleScope.DIRECTORY_READONLY,
];

const SCOPES_VALUES: ReadonlySet<string> = new Set(Object.values(AuthGoogleScope));

/** Google reports "email" and "profile" with this prefix. */
const USER_INFO_PREFIX = 'https://www.googleapis.com/auth/userinfo.';

/** Validates the scopes that the application or a page asks for. "openid" is implied by the others. */
export function checkRequestedScopes(scopes: readonly string[]): string[] {
  const requested = scopes.filter((scope) => scope !== 'openid');
  const unknown = requested.find((scope) => !SCOPES_VALUES.has(scope));
  if (unknown !== undefined) throw new Error(`Unknown Google scope "${unknown}"`);
  return requested;
}

/** `granted` is a space-separated list. It may contain scopes that other Velmo clients were granted. */
export function areGoogleScopesIncluded(granted: string, wanted: readonly string[]): boolean {
  const scopes = new Set(granted.split(/\s+/).map((scope) => scope.replace(USER_INFO_PREFIX, '')));
  return wanted.every((scope) => scopes.has(scope));
}
