/*
 * Tests how the push client and the device registration behave when requests fail. `fetch` is
 * replaced and the clock is simulated, so minutes of waiting pass at once and the times of the
 * attempts are exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import { Client } from './Client';
import { getPushSettings } from './PushSettings';
import { createKeys } from './pushEncryption';
import { encodeMessage } from './pushProtocol';
import { registerGCM } from './pushRequests';

const settings = getPushSettings('http://127.0.0.1:1', undefined);
/**
 * Both numbers are too large for a double: the first is 2^53 + 1 and would be rounded to an even
 * number. They show that identities stay decimal strings all the way.
 */
const identity = { androidId: '9007199254740993', securityToken: '18446744073709551615' };

beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a failed check-in is retried after one second more each time, up to 15 seconds', async () => {
  const times: number[] = [];
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    times.push(Date.now() / 1000);
    return new Response('', { status: 503 });
  });
  const client = Client.create({
    settings,
    identity,
    keys: createKeys(),
    persistentIds: [],
    onMessage() {},
  });
  // The waits from 1 to 15 seconds add up to 120, and two more of 15 make 150, so the 18th
  // check-in falls exactly on the end.
  await vi.advanceTimersByTimeAsync(150_000);
  client.destroy();
  // A client that kept trying after `destroy()` would add further waits to the list here.
  await vi.advanceTimersByTimeAsync(150_000);
  const waits = times.slice(1).map((time, index) => time - (times[index] ?? 0));
  expect(waits).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 15, 15]);
});

test.each([
  ['an unreachable service', () => Promise.reject(new TypeError('fetch failed')), []],
  [
    'a refused check-in',
    async () => new Response('', { status: 401 }),
    [['Push messages are interrupted (gcmCheckIn failed with 401 code). Velmo keeps trying.']],
  ],
])('the terminal shows only faults, and each once: %s', async (_, respond, lines) => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const report = vi.spyOn(VelmoErrorReporter, 'captureException').mockReturnValue('');
  vi.spyOn(globalThis, 'fetch').mockImplementation(respond);
  const client = Client.create({
    settings,
    identity,
    keys: createKeys(),
    persistentIds: [],
    onMessage() {},
  });
  // On the schedule tested above, check-ins start at 0, 1, 3, 6, 10, 15, 21 and 28 seconds, so a
  // fault would be printed eight times if repeats weren't suppressed.
  await vi.advanceTimersByTimeAsync(30_000);
  client.destroy();
  expect(error.mock.calls).toEqual(lines);
  expect(report).toHaveBeenCalledTimes(lines.length);
});

// Nine failures leave the tenth and last attempt to succeed, and ten exhaust the limit. The empty
// text stands for a successful response that contains no token.
test.each([
  [9, 'Error=PHONE_REGISTRATION_ERROR', { ...identity, token: 'abc' }],
  [10, 'Error=PHONE_REGISTRATION_ERROR', 'registerGcm: exceeded retry limit'],
  [1, '', { ...identity, token: 'abc' }],
])('after %i responses of "%s", the device registration ends with %j', async (failures, text, expected) => {
  const checkIn = vi.fn(() =>
    Buffer.from(encodeMessage('AndroidCheckinResponse', { statsOk: true, ...identity })),
  );
  let attempts = 0;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    if (url === settings.checkInUrl) return new Response(checkIn());
    return new Response(++attempts > failures ? 'token=abc' : text);
  });
  // The `catch` is attached before the clock moves, because the promise may reject while it does,
  // which would count as an unhandled rejection.
  const result = registerGCM(settings, new AbortController().signal).catch((error) => error.message);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await result).toEqual(expected);
  // The retries repeat only the token request and keep the device from the first check-in.
  expect(checkIn).toHaveBeenCalledOnce();
});
