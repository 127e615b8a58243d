/*
 * Builds and sends the account requests that surround a sign-in, such as checking an email address
 * or asking for a code. Each request takes its URL from getSessionUrl and is sent by fetchAuth.
 * Plain JSON calls go through fetchSession, whereas preLoginWithEmail2fa passes the shared sign-in
 * input to fetchAuth itself. The module keeps no state, so the functions can be called in any
 * order.
 */
import { ABSERVICE_EXPERIMENTS } from '../../model/config/experiments';
import { getServiceOrigin } from '../../model/config/getServiceOrigin';
import { SESSION_PATHS } from '../../model/config/servicePaths';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import { getPlatformForApi } from '../../model/getPlatformForApi';
import { createAuthHeaders } from '../../model/http/createAuthHeaders';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import { fetchAuth } from './fetchAuth';

export type SessionPath = keyof typeof SESSION_PATHS;

interface RequestOptions {
  /**
   * fetchSession falls back to POST, even when there is no body.
   */
  method?: string;
  /** Omit for requests that need no authentication. */
  token?: string;
  body?: object;
  query?: Record<string, string>;
}

export interface LoginResponse {
  auth_token: string;
  new_user?: unknown;
  experiments: unknown[];
  client_id: string;
}

export function getSessionUrl(path: SessionPath, query?: Record<string, string>): string {
  const url = new URL(SESSION_PATHS[path], getServiceOrigin());
  // Assigning `search` replaces a query that the path already has; without `query` that one stays.
  // For example, { a: 'b c' } gives "?a=b+c".
  if (query) url.search = new URLSearchParams(query).toString();
  return url.href;
}

export function fetchSession<T = unknown>(
  path: SessionPath,
  { method = 'POST', token, body, query }: RequestOptions = {},
): Promise<T> {
  return fetchAuth<T>(getSessionUrl(path, query), {
    method,
    headers: createAuthHeaders(token),
    ...(body && { body: JSON.stringify(body) }),
  });
}

/** Builds a sign-in request. `fields` override the defaults that all sign-ins share. */
export function createAuthFetchLoginInput(fields: object) {
  // The merge is shallow: a `create_predefined_data` in `fields` replaces the whole object, so {
  // lists: false } also drops `label`. A field set to undefined removes its default, because
  // JSON.stringify omits it.
  return {
    method: 'POST',
    headers: createAuthHeaders(),
    body: JSON.stringify({
      platform: getPlatformForApi(),
      referrer: '',
      requested_experiments: ABSERVICE_EXPERIMENTS,
      create_predefined_data: { lists: true, label: true },
      ...fields,
    }),
  };
}

export async function checkAuthUserEmail(email: string) {
  const response = await fetchSession<{ user_exists: boolean; use_captcha: boolean }>(
    'SETTINGS_AUTH_CHECK_EMAIL_URL',
    { body: { email } },
  );
  return { isUserExists: response.user_exists, mustUseCaptcha: response.use_captcha };
}

export async function forgotAuthUserPassword(email: string): Promise<void> {
  await fetchSession('SETTINGS_AUTH_FORGOT_PASSWORD_URL', { body: { email } });
}

/** Asks the service to email a sign-in code. For this endpoint, a 403 means too many attempts. */
export async function preLoginWithEmail2fa(fields: object): Promise<void> {
  try {
    await fetchAuth(getSessionUrl('SETTINGS_AUTH_PRE_2FA_LOGIN_URL'), createAuthFetchLoginInput(fields));
  } catch (error) {
    // The cast checks nothing. An error without a `code` matches neither status below and is
    // rethrown unchanged.
    const { code } = error as VelmoAuthError;
    // Reporting doesn't end the handling: a network failure is still thrown by the next line.
    if (code === AuthStatusCode.NETWORK_UNAVAILABLE) VelmoErrorReporter.captureException(error);
    if (code !== AuthStatusCode.FORBIDDEN) throw error;
    throw new VelmoAuthError(AuthStatusCode.RATE_LIMIT, 'Too many login attempts');
  }
}
