import { randomUUID } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeEach, expect, test } from 'vitest';
import { startService } from '../../startService';
import { authorizeCalendar } from '../../testing/authorizeCalendar';
import { TestDevice } from '../../testing/TestDevice';

const PATH = '/me/calendar_providers';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const post = (path: string, body: object = {}) =>
  fetch(service.origin + path, { method: 'POST', body: JSON.stringify(body) });

let anna: TestDevice;
beforeEach(async () => {
  await post('/__test/reset');
  await post('/__test/config', { now: Date.now() });
  anna = await TestDevice.signIn(service.origin);
});

const authorize = (type: 'google' | 'microsoft') => authorizeCalendar(service.origin, type);

test.each([
  ['google', '/outside/google/calendar/v3/users/me/calendarList'],
  ['microsoft', '/outside/microsoft-graph/v1.0/me/calendars'],
] as const)('a %s account is connected, renewed and disconnected', async (type, calendarPath) => {
  const connection = await authorize(type);
  const account = await anna.post(`${PATH}/connect`, connection);
  expect(account).toEqual({
    id: connection.id,
    provider: type,
    name: type,
    accessToken: expect.any(String),
  });
  // The client repeats the request if the response was lost.
  expect(await anna.post(`${PATH}/connect`, connection)).toEqual(account);
  expect(await anna.request('POST', `${PATH}/connect`, await authorize(type))).toMatchObject({
    status: 409,
    body: { error_code: 10046 },
  });

  const getStatus = async (token: string) =>
    (await fetch(service.origin + calendarPath, { headers: { Authorization: `Bearer ${token}` } })).status;
  expect(await getStatus(account.accessToken)).toBe(200);
  await post('/__test/config', { now: Date.now() + 2 * 60 * 60 * 1000 });
  expect(await getStatus(account.accessToken)).toBe(401);
  const { accessToken } = await anna.post(`${PATH}/token`, { id: account.id, provider: type });
  expect(await getStatus(accessToken)).toBe(200);

  const config = { disabledCalendars: ['a'], showBirthdays: false };
  await anna.post(`${PATH}/update`, { id: account.id, name: 'Work' });
  await anna.post(`${PATH}/update`, { id: account.id, config });
  expect((await anna.request('GET', PATH)).body).toEqual([{ ...account, accessToken, name: 'Work', config }]);

  const revocation = new URLSearchParams({ token: accessToken });
  await fetch(`${service.origin}/outside/${type}-oidc/revoke`, { method: 'POST', body: revocation });
  expect(await anna.request('POST', `${PATH}/token`, { id: account.id })).toMatchObject({
    status: 403,
    body: { error_code: 10044 },
  });
  await anna.post(`${PATH}/disconnect`, { id: account.id });
  expect((await anna.request('GET', PATH)).body).toEqual([]);
});

test('a code is refused without the verifier that its request was made with', async () => {
  const { codeVerifier: _, ...connection } = await authorize('microsoft');
  expect((await anna.request('POST', `${PATH}/connect`, connection)).status).toBe(400);
});

test("another user's account can't be read or changed", async () => {
  const { id } = await anna.post(`${PATH}/connect`, await authorize('google'));
  const ben = await TestDevice.signIn(service.origin, 'ben@example.com');
  expect((await ben.request('GET', PATH)).body).toEqual([]);
  for (const action of ['token', 'update', 'disconnect']) {
    expect((await ben.request('POST', `${PATH}/${action}`, { id })).status).toBe(403);
  }
});

test('the password of an Apple account is neither returned nor readable in the data folder', async () => {
  const dataFolder = mkdtempSync(join(tmpdir(), 'velmo-'));
  const connection = {
    id: randomUUID(),
    name: 'iCloud',
    username: 'Nora@icloud.example',
    password: 'sample',
  };
  let stored = await startService({ dataFolder, hasTestControls: true });
  const nora = await TestDevice.signIn(stored.origin, 'nora@example.com');
  const refused = await nora.request('POST', `${PATH}/connect_apple`, { ...connection, password: 'wrong' });
  expect(refused).toMatchObject({ status: 400, body: { message: expect.stringContaining('password') } });
  const { password: _, ...account } = { ...connection, provider: 'apple' };
  expect(await nora.post(`${PATH}/connect_apple`, connection)).toEqual(account);
  expect((await nora.request('POST', `${PATH}/token`, { id: account.id })).body.error_code).toBe(0);
  await stored.close();
  expect(readFileSync(join(dataFolder, 'service.db')).includes('"password"')).toBe(false);

  // If the key is lost, the user can still see the account and connect it again.
  rmSync(join(dataFolder, 'service.key'));
  stored = await startService({ dataFolder, port: 0 });
  const later = new TestDevice(stored.origin, nora.token);
  expect((await later.request('GET', PATH)).body).toEqual([account]);
  await stored.close();
  rmSync(dataFolder, { recursive: true });
});
