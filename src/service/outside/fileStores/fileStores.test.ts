import { afterAll, expect, test } from 'vitest';
import { startService } from '../../startService';
import { TestDevice } from '../../testing/TestDevice';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

function authorize(redirect_uri: string): Promise<Response> {
  const query = new URLSearchParams({ redirect_uri, state: 'mine' });
  return fetch(`${service.origin}/outside/box/api/oauth2/authorize?${query}`, { redirect: 'manual' });
}

test.each(['https://evil.example/', 'https://localhost.evil.example/', 'http://localhost@evil.example/'])(
  'Box sends no code to %s',
  async (uri) => {
    expect((await authorize(uri)).status).toBe(400);
  },
);

test('a Box code is good once, and only its token can share the file', async () => {
  const anna = await TestDevice.signIn(service.origin);
  const redirect = await authorize('https://localhost/auth/box.html');
  const { code, state } = Object.fromEntries(new URL(redirect.headers.get('Location') ?? '').searchParams);
  expect(state).toBe('mine');
  const { access_token } = await anna.post('/me/box/exchange_code', { code });
  expect((await anna.request('POST', '/me/box/exchange_code', { code })).status).toBe(400);

  const share = async (token: string) => {
    const init = { method: 'PUT', headers: { Authorization: `Bearer ${token}` } };
    return (await fetch(`${service.origin}/outside/box-api/2.0/files/sample`, init)).status;
  };
  expect([await share(access_token), await share('guessed')]).toEqual([200, 401]);
});
