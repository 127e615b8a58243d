import { beforeEach, expect, test, vi } from 'vitest';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { fetchWhileReachable } from './fetchWhileReachable';

const URL = 'http://service/boards';

beforeEach(() => {
  vi.stubEnv('VELMO_SERVICE_URL', 'http://service');
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

/** Responds to the request after a minute and to each ping as listed, then always like the last one. */
function stubService(pings: readonly ('responds' | 'fails')[]) {
  let count = 0;
  vi.stubGlobal('fetch', (url: string, { signal }: { signal: AbortSignal }) => {
    if (url !== URL) {
      const result = pings[Math.min(count++, pings.length - 1)];
      return result === 'responds' ? Promise.resolve(new Response()) : Promise.reject(new TypeError());
    }
    return new Promise((resolve, reject) => {
      setTimeout(() => resolve(new Response('done')), 60_000);
      signal.addEventListener('abort', () => reject(signal.reason));
    });
  });
  return () => count;
}

test.each([
  ['fails once the service is unreachable', ['responds', 'fails'], new NetworkOfflineError()],
  ['waits for a slow response', ['responds'], 'done'],
  ['survives a single lost ping', ['fails', 'responds'], 'done'],
] as const)('a request %s', async (_, pings, expected) => {
  const countPings = stubService(pings);
  const result = fetchWhileReachable(URL, {}).then(
    (response) => response.text(),
    (error) => error,
  );
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await result).toEqual(expected);

  const count = countPings();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(countPings()).toBe(count);
});

test('a cancelled request rejects with the reason of the caller', async () => {
  stubService(['responds']);
  const controller = new AbortController();
  const result = fetchWhileReachable(URL, { signal: controller.signal });
  controller.abort('closed');
  await expect(result).rejects.toBe('closed');
});
