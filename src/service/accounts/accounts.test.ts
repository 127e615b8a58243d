/*
 * Tests the account routes over HTTP against one service that is started once and reset before
 * each test. `visitor` has an empty token, while `signUp()` returns a device with the token of a
 * new session. Tests read codes and links from the mail that the service has recorded, and move
 * its clock instead of waiting.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Mail } from '../mail/Mailbox';
import { type RunningService, startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';
import * as passwords from './passwords';

/**
 * The address is in lower case and the password has no spaces around it, unlike in `signUp()`.
 * Each sign-in with these values therefore also covers the normalization of both.
 */
const ANNA = {
  email: 'anna@example.com',
  password: 'secret-7',
  requested_experiments: ['AI_FEATURES'],
  client_id: 'c1',
};

let service: RunningService;
let visitor: TestDevice;

beforeAll(async () => {
  service = await startService({ hasTestControls: true });
  visitor = new TestDevice(service.origin, '');
});
afterAll(() => service.close());

beforeEach(async () => {
  await visitor.post('/__test/reset');
  // The reset doesn't touch the clock, which an earlier test may have left 11 or 61 minutes ahead.
  await visitor.post('/__test/config', { now: Date.now() });
});

async function signUp(): Promise<TestDevice> {
  // The client doesn't trim the password when it signs up.
  const response = await visitor.post('/user', {
    ...ANNA,
    password: ' secret-7 ',
    name: 'Anna',
    username: 'Anna@example.com',
  });
  expect(response).toMatchObject({ new_user: true, client_id: 'c1' });
  return new TestDevice(service.origin, response.auth_token);
}

async function readCode(to: string): Promise<string> {
  // The recipient can be a phone number, whose "+" would be read as a space if it were not
  // encoded.
  const { body } = await visitor.request('GET', `/__test/mail?to=${encodeURIComponent(to)}`);
  // Without a mail this returns an empty string, so the failure shows up where the code is used.
  return (body as Mail[])[0]?.code ?? '';
}

async function statusOf(path: string, body: object, method = 'POST'): Promise<number> {
  return (await visitor.request(method, path, body)).status;
}

test('signs up, then signs in with the password and a one-time code sent by e-mail', async () => {
  await signUp();
  expect(await visitor.post('/user/check-email', { email: 'ANNA@example.com' })).toMatchObject({
    user_exists: true,
  });

  await visitor.post('/user/login/pre-2fa', ANNA);
  const code = await readCode(ANNA.email);
  const response = await visitor.post('/user/login/2fa', { ...ANNA, code });

  // The reset leaves no experiment configured, so the requested one is reported with the group
  // "control".
  expect(response).toMatchObject({
    new_user: false,
    experiments: [{ name: 'AI_FEATURES', group: 'control', properties: {} }],
  });
  expect(await new TestDevice(service.origin, response.auth_token).request('GET', '/me')).toMatchObject({
    body: { email: 'Anna@example.com', name: 'Anna', completedCounter: null, webConfig: null },
  });
  // The password is still right, so the status comes from the code, which was deleted when it was
  // redeemed.
  expect(await statusOf('/user/login/2fa', { ...ANNA, code })).toBe(401);
});

// The 409 row differs from the existing address only in case. An unknown address gets the same
// status as a wrong password.
test.each([
  ['/user/login', { ...ANNA, password: 'wrong' }, 401],
  ['/user/login', { ...ANNA, email: 'nobody@example.com' }, 401],
  ['/user/login/pre-2fa', { ...ANNA, password: '' }, 401],
  ['/user', { ...ANNA, name: 'Anna', username: 'anna@EXAMPLE.com' }, 409],
  ['/user', { ...ANNA, name: 'Bo', username: 'no address' }, 400],
])('%s rejects %o with status %i', async (path, body, status) => {
  await signUp();
  expect(await statusOf(path, body)).toBe(status);
});

test('five wrong codes block sign-in for ten minutes, even if new codes are requested', async () => {
  await signUp();
  // Each new code takes over the count of its predecessor, so the fifth round ends with
  // `wrongTries` at 5. "wrong!" can't match by chance, because codes consist of digits.
  for (let i = 0; i < 5; i++) {
    await visitor.post('/user/login/pre-2fa', ANNA);
    expect(await statusOf('/user/login/2fa', { ...ANNA, code: 'wrong!' })).toBe(401);
  }
  // Even the right code is refused now, and the next line shows that no new one can be requested.
  expect(await statusOf('/user/login/2fa', { ...ANNA, code: await readCode(ANNA.email) })).toBe(401);
  expect(await statusOf('/user/login/pre-2fa', ANNA)).toBe(403);

  // The count lasts ten minutes from the first code, so after eleven it starts again at 0.
  await visitor.post('/__test/config', { now: Date.now() + 11 * 60_000 });
  expect(await statusOf('/user/login/pre-2fa', ANNA)).toBe(200);
});

test('syncs profile changes and keeps settings that were written by other clients', async () => {
  const laptop = await signUp();
  await laptop.request('PUT', '/me', { webConfig: { theme: 1, phoneOnly: 'x' }, firstDayOfWeek: 7 });
  await laptop.pull();
  await laptop.connect();

  // Leaves out `phoneOnly` and `firstDayOfWeek`, which must both survive: `webConfig` is merged
  // key by key, not replaced.
  await laptop.request('PUT', '/me', { webConfig: { theme: 2 }, name: 'Anna B.' });

  await laptop.receive('syncFetch');
  expect(laptop.all('user')).toMatchObject([
    { name: 'Anna B.', firstDayOfWeek: 7, webConfig: { theme: 2, phoneOnly: 'x' } },
  ]);
  expect(await laptop.request('PUT', '/me', { email: 'eve@example.com', firstDayOfWeek: 8 })).toMatchObject({
    status: 400,
  });
});

test('stores a phone number once it has been verified with its code', async () => {
  const laptop = await signUp();
  await laptop.post('/me/phone/send_code', { phone_number: '+49 170 1234567' });
  expect((await laptop.request('POST', '/me/phone/verify', { code: 'wrong!' })).status).toBe(400);
  const code = await readCode('+49 170 1234567');
  // The second round sends a code that `LoginCodes` has already deleted, as a client does if it
  // never got the first response.
  for (const _ of ['first attempt', 'retry after a lost response'])
    await laptop.post('/me/phone/verify', { code });
  await laptop.post('/me/whatsapp_workspace/enable?reminders=1&userUpdates=0&boardUpdates=1&language=de');
  // Changes only the reminders from 1 to 0. The other options must stay as they were enabled.
  await laptop.post('/me/whatsapp_workspace/update', { is_reminders: 0 });

  expect(await laptop.request('GET', '/me')).toMatchObject({
    body: {
      verifiedPhoneNumber: '+49 170 1234567',
      whatsapp: null,
      workspaceWhatsapp: { isReminders: 0, isUserUpdates: 0, isBoardUpdates: 1, language: 'de' },
    },
  });
});

test('signing out revokes the token and sends authFailed on its socket', async () => {
  const laptop = await signUp();
  // The socket has to be open before the sign-out, because ending the session is what triggers the
  // message.
  await laptop.connect();
  await laptop.post('/user/logout');
  await laptop.receive('authFailed');
  expect((await laptop.request('GET', '/me')).status).toBe(401);
});

test('changing the e-mail address ends the existing sessions', async () => {
  const laptop = await signUp();
  const change = (password: string) =>
    laptop.request('POST', '/user/change-email', { ...ANNA, password, new_email: 'new@example.com' });
  // The same token works in the next request, so this 401 is about the password and not about the
  // session.
  expect((await change('wrong')).status).toBe(401);
  expect((await change(ANNA.password)).status).toBe(200);

  expect((await laptop.request('GET', '/me')).status).toBe(401);
  expect(await visitor.post('/user/check-email', { email: 'new@example.com' })).toMatchObject({
    user_exists: true,
  });
});

test('deleting an account ends its sessions and frees its e-mail address', async () => {
  const laptop = await signUp();
  expect((await laptop.request('DELETE', '/user', { ...ANNA, password: 'wrong' })).status).toBe(401);
  expect((await laptop.request('DELETE', '/user', ANNA)).status).toBe(200);

  expect((await laptop.request('GET', '/me')).status).toBe(401);
  expect(await visitor.post('/user/check-email', ANNA)).toMatchObject({ user_exists: false });
  // Would be rejected with 409 if the address were still taken.
  await signUp();
});

test('ten wrong passwords on any routes block all of them for ten minutes, even if sent at once', async () => {
  const laptop = await signUp();
  const routes = ['POST /user/login', 'POST /user/login/pre-2fa', 'POST /user/login/2fa'];
  const attempts = [...routes, 'POST /user/change-email', 'DELETE /user'].map((route) => {
    const [method = '', path = ''] = route.split(' ');
    // One body serves all five routes, so it also has the fields that only some of them need.
    const body = { ...ANNA, code: '', new_email: 'new@example.com' };
    return async (password: string) => (await laptop.request(method, path, { ...body, password })).status;
  });

  // Five routes with four passwords each make 20 simultaneous guesses. The first ten are counted
  // and fail with 401, the other ten exceed the limit and get 403. Which guess gets which status
  // is open, so the statuses are sorted.
  const guesses = attempts.flatMap((attempt) => ['a', 'b', 'c', 'd'].map(attempt));
  expect((await Promise.all(guesses)).sort()).toEqual([...Array(10).fill(401), ...Array(10).fill(403)]);
  // The limit applies before the password is checked, so the right one is refused as well.
  for (const attempt of attempts) expect(await attempt(ANNA.password)).toBe(403);

  await visitor.post('/__test/config', { now: Date.now() + 11 * 60_000 });
  expect(await statusOf('/user/login', ANNA)).toBe(200);
});

async function requestPasswordLink(): Promise<string> {
  await visitor.post('/user/forgot-password', ANNA);
  const { body } = await visitor.request('GET', `/__test/mail?to=${ANNA.email}`);
  // The link is the part of the text from "http" up to the next white space.
  return (body as Mail[])[0]?.text.match(/http\S+/)?.[0] ?? '';
}

async function submitPassword(link: string, password: string): Promise<number> {
  // Posts as the form on the linked page would, from the service's own origin and with a
  // URL-encoded body.
  const headers = { Origin: service.origin };
  return (await fetch(link, { method: 'POST', headers, body: new URLSearchParams({ password }) })).status;
}

test('the link for a forgotten password sets a new one once, ends the sessions and lifts the block', async () => {
  const laptop = await signUp();
  // Uses up all ten attempts, so that the sign-in at the end succeeds only if the new password
  // lifts the block.
  await Promise.all(Array.from({ length: 10 }, () => statusOf('/user/login', { ...ANNA, password: '?' })));
  const link = await requestPasswordLink();
  expect(await (await fetch(link)).text()).toContain('type="password"');
  // Has six characters with the trailing space but five without it. The rejection must not use up
  // the link, which is needed again below.
  expect(await submitPassword(link, 'short ')).toBe(400);

  // Sent at once, so that both requests may find the link valid. Only one of them may set the
  // password.
  const statuses = await Promise.all([submitPassword(link, 'new-one'), submitPassword(link, 'new-one')]);

  expect(statuses.sort()).toEqual([200, 404]);
  expect((await laptop.request('GET', '/me')).status).toBe(401);
  // 401 instead of 403 shows that the old password was checked again and found wrong.
  expect(await statusOf('/user/login', ANNA)).toBe(401);
  expect(await statusOf('/user/login', { ...ANNA, password: 'new-one' })).toBe(200);
});

test('a sign-in with the old password fails if the password is replaced while it is being checked', async () => {
  await signUp();
  const link = await requestPasswordLink();
  const { verifyPassword } = passwords;
  // Replaces the password after the route has read the old hash. The real check against `stored`
  // then still succeeds, so the sign-in can only fail if the route notices the change afterwards.
  // The mock applies to one call, and later calls reach the real function.
  vi.spyOn(passwords, 'verifyPassword').mockImplementationOnce(async (password, stored) => {
    expect(await submitPassword(link, 'new-one')).toBe(200);
    return verifyPassword(password, stored);
  });

  expect(await statusOf('/user/login', ANNA)).toBe(401);
});

// Each row gives a reason and the action that causes it. The second one ignores the new link,
// because only the old one is tested.
test.each<[string, (laptop: TestDevice) => Promise<unknown>]>([
  ['an hour has passed', () => visitor.post('/__test/config', { now: Date.now() + 61 * 60_000 })],
  ['a newer link was sent', requestPasswordLink],
  [
    'the e-mail address was changed',
    (laptop) => laptop.post('/user/change-email', { ...ANNA, new_email: 'new@example.com' }),
  ],
])('the link for a forgotten password stops working when %s', async (_, invalidate) => {
  const laptop = await signUp();
  const link = await requestPasswordLink();
  await invalidate(laptop);
  // Both opening the page and submitting a password must fail, since a page loaded earlier can
  // still be submitted.
  expect([(await fetch(link)).status, await submitPassword(link, 'new-one')]).toEqual([404, 404]);
});
