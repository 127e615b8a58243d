/*
 * Checks where the service's origin comes from and how other URLs are built from it. Both the
 * environment and the global `document` are stubbed, and both are restored after each test,
 * because a leftover document would override the next test's environment variable.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { getExternalProviderOAuthUrl } from '../utils/getExternalProviderOAuthUrl';
import { getOutsideOrigin } from './getOutsideOrigin';
import { getServiceOrigin } from './getServiceOrigin';
import { serviceUrls } from './serviceUrls';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

test('reads the service URL from the environment in the main process and from the document in a page', () => {
  vi.stubEnv('VELMO_SERVICE_URL', '');
  // The function is passed without being called, so that `toThrow` can call it and catch the
  // error.
  expect(getServiceOrigin).toThrow('URL is not set');
  vi.stubEnv('VELMO_SERVICE_URL', 'https://api.example.com/');
  expect(getServiceOrigin()).toBe('https://api.example.com');
  // The URL is a getter, so it follows the variable stubbed just above.
  expect(serviceUrls.SETTINGS_AUTH_CHANGE_EMAIL_URL).toBe('https://api.example.com/user/change-email');

  // The environment variable is still set here, which shows that the document's value takes
  // precedence.
  vi.stubGlobal('document', { querySelector: () => ({ content: 'http://127.0.0.1:4000' }) });
  expect(getServiceOrigin()).toBe('http://127.0.0.1:4000');
});

test('redirects third-party origins to the service only if the service is local', () => {
  vi.stubEnv('VELMO_SERVICE_URL', 'http://127.0.0.1:4000');
  expect(getOutsideOrigin('google')).toBe('http://127.0.0.1:4000/outside/google');
  // This host only begins with the loopback address. The whole host name is compared, so it is not
  // local.
  vi.stubEnv('VELMO_SERVICE_URL', 'https://127.0.0.1.example.com');
  expect(getOutsideOrigin('google')).toBe('https://www.googleapis.com');
});

test("escapes the ID in a provider's OAuth URL", () => {
  vi.stubEnv('VELMO_SERVICE_URL', 'https://api.example.com');
  const url = new URL(getExternalProviderOAuthUrl('trello', 'a&b=c'));
  // The return URL is itself a query parameter. Without escaping, the "&" in the ID would start a
  // second parameter, `b`.
  const returnUrl = new URL(url.searchParams.get('return_url') ?? '');
  expect(returnUrl.pathname).toBe('/auth/redirect/trello');
  expect([...returnUrl.searchParams]).toEqual([['state', 'a&b=c']]);
});
