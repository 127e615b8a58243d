import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createUpdate, createUpdates, readPage } from '../../../../test/pages/FakeFeeds';
import { HttpError } from '../../../model/errors/HttpError';
import { ERROR_UNKNOWN_CARD_ID } from '../rest/serviceErrorCodes';
import { POLLING_INTERVAL } from './activityRequests';
import { CardFeed } from './CardFeed';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const UNKNOWN_CARD = new HttpError(new Response(null, { status: 404 }), ERROR_UNKNOWN_CARD_ID);
const wait = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);

function startFeed(count: number, failures: readonly Error[] = []) {
  const updates = createUpdates(count);
  const fetchPage = vi.fn(async (cursor: Parameters<typeof readPage>[1]) => readPage(updates, cursor));
  for (const failure of failures) fetchPage.mockRejectedValueOnce(failure);
  const feed = new CardFeed(fetchPage);
  feed.start();
  return { feed, updates, fetchPage };
}

test('loads the newest page first, then older ones, one request at a time', async () => {
  const { feed, updates, fetchPage } = startFeed(45);
  await wait();
  expect(feed.getState()).toMatchObject({ data: updates.slice(25), canFetchOlder: true });
  for (let page = 0; page < 3; page++) {
    feed.loadOlder();
    feed.loadOlder();
    await wait();
  }
  expect(feed.getState()).toMatchObject({ data: updates, canFetchOlder: false });
  expect(fetchPage).toHaveBeenCalledTimes(3);
});

test.each([
  ['an empty feed gets its first comment', 0, 1],
  ['more than a page has arrived', 3, 30],
])('one polling interval brings everything new when %s', async (_, before, after) => {
  const { feed, updates } = startFeed(before);
  await wait();
  updates.push(...createUpdates(after).slice(before));
  await wait(POLLING_INTERVAL + 10);
  expect(feed.getState().data).toEqual(updates);
});

test('an update that is announced during a request is loaded right after it', async () => {
  const { feed, updates } = startFeed(2);
  updates.push(createUpdate(3));
  feed.loadNewer();
  await wait(10);
  expect(feed.getState().data).toEqual(updates);
});

test('a posted comment is listed once, and does not hide what others wrote just before it', async () => {
  const { feed, updates } = startFeed(1);
  await wait();
  updates.push(createUpdate(2), createUpdate(3));
  feed.add([createUpdate(3)]);
  await wait(POLLING_INTERVAL);
  expect(feed.getState().data).toEqual(updates);
});

test('waits for a card that has not been synced yet', async () => {
  const { feed, updates } = startFeed(1, Array(3).fill(UNKNOWN_CARD));
  await wait(2999);
  expect(feed.getState()).toMatchObject({ isBackendCardReady: false, fetchError: false });
  await wait(1);
  expect(feed.getState()).toMatchObject({ isBackendCardReady: true, data: updates });
});

test('after five retries for an unknown card it reports an error and only polls', async () => {
  const { feed, updates, fetchPage } = startFeed(1, Array(6).fill(UNKNOWN_CARD));
  await wait(POLLING_INTERVAL);
  expect(fetchPage).toHaveBeenCalledTimes(6);
  expect(feed.getState().fetchError).toBe(true);
  await wait(POLLING_INTERVAL);
  expect(feed.getState()).toMatchObject({ isBackendCardReady: true, fetchError: false, data: updates });
});

test('a retry clears the error and loads at once', async () => {
  const { feed, updates } = startFeed(2, [new TypeError('Failed to fetch')]);
  await wait();
  expect(feed.getState().fetchError).toBe(true);
  feed.retry();
  await wait();
  expect(feed.getState()).toMatchObject({ fetchError: false, data: updates });
});

test('a stopped feed ignores its pending response and does not poll', async () => {
  const { feed, fetchPage } = startFeed(2);
  feed.stop();
  await wait(3 * POLLING_INTERVAL);
  expect(feed.getState()).toMatchObject({ data: [], fetching: false });
  expect(fetchPage).toHaveBeenCalledTimes(1);
});

test('shows what an earlier feed has loaded only while the service is unreachable, then loads what is missing', async () => {
  const { feed: earlier, updates } = startFeed(25);
  await wait();
  earlier.stop();
  updates.push(...createUpdates(60).slice(25));
  const open = async (failure: Error) => {
    const fetchPage = vi.fn(async (cursor: Parameters<typeof readPage>[1]) => readPage(updates, cursor));
    fetchPage.mockRejectedValueOnce(failure);
    const feed = new CardFeed(fetchPage, () => earlier.getLoaded() ?? undefined);
    feed.start();
    await wait();
    return feed;
  };
  const forbidden = await open(new HttpError(new Response(null, { status: 403 }), 0));
  expect(forbidden.getState()).toMatchObject({ data: [], fetchError: true });

  const feed = await open(new TypeError('Failed to fetch'));
  expect(feed.getState()).toMatchObject({
    data: updates.slice(5, 25),
    fetchError: true,
    canFetchOlder: true,
  });
  feed.retry();
  await wait(10);
  expect(feed.getState()).toMatchObject({ data: updates.slice(5), fetchError: false });
});
