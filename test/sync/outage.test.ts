/*
 * Puts a simulated laptop and phone through outages, silence, slow responses and failing requests,
 * and checks what the laptop shows and what the service has stored. The tests build their own
 * SyncScene, change how its connection or interceptors behave, make edits, and then move time on
 * with `advance`. Order matters throughout: a fault must be in place before the edit it should
 * hit, and the request list is cleared just before the part being counted. Waits are mostly a
 * value of SYNC_TIMINGS plus 100 ms, so they follow when a timing changes.
 */
import { describe, expect, test, vi } from 'vitest';
import { SYNC_TIMINGS } from '../../src/main/sync/SyncTimings';
import { isConnectionError } from '../../src/pages/data/rest/RequestErrorMessage';
import { StoreClient } from '../../src/pages/data/store/StoreClient';
import { openMirror } from './openMirror';
import { SyncScene, wait } from './SyncScene';

// Vitest hoists this above the imports, so modules that load `ws` get the simulated socket from
// the start.
vi.mock('ws', () => import('./SimulatedSocket'));

/**
 * Makes a new Response for each call, because a body can be read only once. It ignores the
 * `forward` argument that interceptors get, so the request does not reach the service.
 */
const failWith = (status: number) => () => new Response('{}', { status });
/**
 * Rejects with a TypeError, as `fetch` does when the network fails, in contrast to an HTTP error
 * status, which resolves.
 */
const loseConnection = () => Promise.reject(new TypeError('fetch failed'));

test.each([
  ['over a socket', false],
  ['without a socket', true],
])(
  'edits made on two devices during an outage meet within 5 s of its end, %s',
  async (_, isWebSocketDisabled) => {
    const scene = await SyncScene.create({ isWebSocketDisabled });
    scene.connection.setDown(true);
    scene.write('task', 'task-a', { title: 'Laptop' });
    await scene.writeOnPhone('task', 'task-a', { note: 'Phone' });
    await scene.advance(61_000);

    scene.connection.setDown(false);
    await scene.advance(5000);

    // The two devices changed different fields of one task, so neither edit may replace the other,
    // on the laptop or in the service.
    for (const task of [scene.shown('task', 'task-a'), scene.stored('task', 'task-a')]) {
      expect(task).toMatchObject({ title: 'Laptop', note: 'Phone' });
    }
    // Makes sure that the case has really run over the transport it names.
    expect(scene.socket !== undefined).toBe(!isWebSocketDisabled);
  },
);

describe('a start while all messages vanish', () => {
  async function startInSilence(): Promise<SyncScene> {
    const scene = await SyncScene.create();
    scene.laptop.stop();
    // The laptop is stopped during this edit, so it can learn of it only by asking after its
    // start, which falls into the silence.
    await scene.writeOnPhone('task', 'task-a', { title: 'Phone' });
    scene.connection.isSilent = true;
    scene.laptop.start();
    await scene.advance(9000);
    // The old title proves that nothing got through in 9 s. Without this check, the tests below
    // could pass on a change that had arrived early.
    expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'a' });
    scene.connection.isSilent = false;
    return scene;
  }

  // The last column is how long the laptop may take once messages flow again: a whole ping cycle
  // if nobody tells it, but only 100 ms after `reconnect`.
  test.each([
    ['soon after a ping succeeds', () => {}, SYNC_TIMINGS.ping + SYNC_TIMINGS.probe + 100],
    ['at once when the system reports a network', (scene: SyncScene) => scene.laptop.engine.reconnect(), 100],
  ])('gets the latest changes %s', async (_, reportNetwork, time) => {
    const scene = await startInSilence();
    reportNetwork(scene);
    await scene.advance(time);

    expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'Phone' });
    expect(scene.socket).toBeDefined();
  });
});

// The number is how much longer the silence lasts before the second edit, and the function is what
// may make the laptop send again. In the overdue case the silence itself does that, by outlasting
// `socketResponse`, so the function is empty.
test.each([
  ['the network returns', 0, (scene: SyncScene) => scene.laptop.engine.reconnect()],
  ['the response is overdue', SYNC_TIMINGS.socketResponse, () => {}],
  [
    'the application is in the background',
    0,
    (scene: SyncScene) => scene.laptop.engine.setApplicationIsDeactivated(),
  ],
])('a push that was held up does not undo a later edit when %s', async (_, silence, repeat) => {
  const scene = await SyncScene.create();
  scene.connection.isSilent = true;
  scene.write('task', 'task-a', { title: 'Buy mi' });
  // Waits past the push delay, so that "Buy mi" has already left on its own. Otherwise both edits
  // could go out as one push and nothing would be held up.
  await scene.advance(SYNC_TIMINGS.push + silence + 100);
  scene.write('task', 'task-a', { title: 'Buy milk' });
  scene.connection.isSilent = false;
  repeat(scene);
  await scene.advance(10_000);
  expect(scene.stored('task', 'task-a')?.title).toBe('Buy milk');

  // Only now does the held-up "Buy mi" arrive, after "Buy milk" has been stored. The check before
  // this line shows that a wrong title afterwards can come only from the late delivery.
  scene.connection.deliverLate();
  await scene.advance(1000);

  expect(scene.stored('task', 'task-a')?.title).toBe('Buy milk');
});

test('an HTTP push that was held up is awaited, so that it does not undo a later edit', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  scene.connection.isSilent = true;
  scene.write('task', 'task-a', { title: 'Buy mi' });
  await scene.advance(SYNC_TIMINGS.push + 100);
  scene.write('task', 'task-a', { title: 'Buy milk' });
  scene.connection.isSilent = false;
  scene.laptop.engine.reconnect();
  await scene.advance(5000);

  // Nothing is checked before this line, unlike in the test above, because the later edit may
  // still be waiting behind the held-up request. Its release must let "Buy milk" follow and win.
  scene.connection.deliverLate();
  await scene.advance(5000);

  expect(scene.stored('task', 'task-a')?.title).toBe('Buy milk');
});

test('the windows learn of an outage without an edit, and get the changes within 2 s of its end', async () => {
  const scene = await SyncScene.create();
  const states: boolean[] = [];
  scene.window.on('connectivity-change', ({ isOnline }) => states.push(isOnline));
  scene.connection.setDown(true);
  await scene.advance(10_000);
  // Exactly one event in 10 s: further failed attempts must not report the same outage again.
  expect(states).toEqual([false]);
  // This mirror opens after the event was sent, so it can know of the outage only from the
  // snapshot it loads.
  const reloaded = openMirror(scene.laptop.pages.open());
  expect(reloaded.isOnline()).toBe(false);

  await scene.writeOnPhone('task', 'task-a', { title: 'Phone' });
  scene.connection.setDown(false);
  await scene.advance(SYNC_TIMINGS.probe + 100);

  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'Phone' });
  expect([states.at(-1), reloaded.isOnline()]).toEqual([true, true]);
});

test('a slow response is awaited instead of requested again', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  scene.requests.length = 0;
  // Holds the first request for 20 s and then lets it through. The 21 s below leave one second for
  // the response to be handled.
  scene.interceptors.push((forward) => wait(20_000).then(forward));
  scene.write('task', 'task-a', { title: 'Laptop' });
  await scene.advance(21_000);

  // A client that gave up on the slow request and repeated it would add a second `/sync` here.
  expect(scene.requests.map(({ path }) => path)).toEqual(['/sync', '/ping']);
  expect(scene.window.isDirty()).toBe(false);
});

test.each([
  ['waits for the retry of a failed push', 1, 'Laptop'],
  ['fails while the service accepts no edits', 10, 'rejected'],
])('a request that needs the latest edits %s', async (_, failures, expected) => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  scene.interceptors.push(...Array.from({ length: failures }, () => failWith(503)));
  scene.write('task', 'task-a', { title: 'Laptop' });
  let outcome: unknown;
  // Not awaited, because the promise can settle only while the loop below moves time on. If it
  // never settles, `outcome` stays undefined and both cases fail.
  void new StoreClient(scene.window).pushEdits().then(
    () => {
      // Reads the title at the moment the promise resolves, which proves that the edit was stored
      // by then and not merely by the end of the test.
      outcome = scene.stored('task', 'task-a')?.title;
    },
    () => {
      outcome = 'rejected';
    },
  );
  for (let second = 0; second < 11; second++) await scene.advance(1000);

  expect(outcome).toBe(expected);
});

test('a request that needs the latest edits fails in an outage, and waits for them just after it', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  const store = new StoreClient(scene.window);
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { title: 'Laptop' });
  await scene.advance(SYNC_TIMINGS.push + 100);
  expect(scene.window.isOnline()).toBe(false);
  // The expectation is attached before time moves, so the rejection already has a handler when it
  // comes. The 300 ms that follow are all it may take.
  const failure = expect(store.pushEdits()).rejects.toSatisfy(isConnectionError);
  for (let step = 0; step < 3; step++) await scene.advance(100);
  await failure;

  scene.connection.setDown(false);
  scene.interceptors.push((forward) => wait(300).then(forward));
  const title = store.pushEdits().then(() => scene.stored('task', 'task-a')?.title);
  for (let step = 0; step < 6; step++) await scene.advance(100);

  // Without a ping, it was the request for the edits itself that found the service again. The list
  // is not cleared in this test, so this covers the outage too.
  expect(scene.requests.map(({ path }) => path)).not.toContain('/ping');
  expect(await title).toBe('Laptop');
});

test('a service that is failing gets few requests', async () => {
  const scene = await SyncScene.create();
  const connect = vi.spyOn(scene.connection, 'connect');
  // Closes in a later task, so that the caller has the new socket before the event comes. 1006 is
  // the WebSocket code for a connection that ended without a close frame.
  connect.mockImplementation((client) => void setTimeout(() => client.emit('close', 1006, '')));
  scene.requests.length = 0;
  scene.interceptors.push(...Array.from({ length: 1000 }, () => failWith(503)));
  scene.connection.disconnect();
  scene.write('task', 'task-a', { title: 'Laptop' });
  await scene.advance(120_000);

  const count = (path: string) => scene.requests.filter((request) => request.path === path).length;
  // Allows one push per retry interval on average. The limit of 10 for pings and sockets means one
  // per 12 s over the 120 s.
  expect(count('/sync')).toBeLessThanOrEqual(120_000 / SYNC_TIMINGS.retry);
  expect(count('/ping')).toBeLessThanOrEqual(10);
  expect(connect.mock.calls.length).toBeLessThanOrEqual(10);
});

test('edits in an outage cost no sync requests, and all reach the service after it', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { title: 'First' });
  await scene.advance(1000);
  // The first edit may cost a request, as that is how the outage can be noticed. Only the later
  // edits must be free.
  scene.requests.length = 0;
  for (const id of ['task-b', 'task-c']) {
    scene.write('task', id, { title: 'Later' });
    await scene.advance(1000);
  }
  expect(scene.requests.map(({ path }) => path)).not.toContain('/sync');

  scene.connection.setDown(false);
  await scene.advance(SYNC_TIMINGS.probe + 100);
  expect(['task-a', 'task-b', 'task-c'].map((id) => scene.stored('task', id)?.title)).toEqual([
    'First',
    'Later',
    'Later',
  ]);
});

test('reopens the socket at once when an edit finds the service before the next ping does', async () => {
  const scene = await SyncScene.create();
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { title: 'During the outage' });
  await scene.advance(1000);
  scene.connection.setDown(false);
  scene.write('task', 'task-a', { title: 'After the outage' });
  await scene.advance(1000);

  // The phone's note has just 100 ms to appear, which is the sign that the socket is open again.
  await scene.writeOnPhone('task', 'task-a', { note: 'Phone' });
  await scene.advance(100);

  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'After the outage', note: 'Phone' });
});

test('an edit whose request is not retried is sent as soon as the socket has authenticated', async () => {
  const scene = await SyncScene.create();
  // Without a socket the edit has to go over HTTP, where it meets the 400. No further edit
  // follows, so the reopened socket must send it.
  scene.socket?.terminate();
  scene.interceptors.push(failWith(400));
  scene.write('task', 'task-a', { title: 'Laptop' });

  await scene.advance(SYNC_TIMINGS.socketReopen + 100);

  expect(scene.stored('task', 'task-a')?.title).toBe('Laptop');
});

test('a push that is too large for the socket is sent although its first HTTP request was lost', async () => {
  const scene = await SyncScene.create();
  scene.interceptors.push(loseConnection);
  scene.write('task', 'task-a', { note: 'x'.repeat(40_000) });

  await scene.advance(6000);

  expect(scene.stored('task', 'task-a')?.note).toHaveLength(40_000);
  expect(scene.socket).toBeDefined();
});

test('stops looking for the service after a sign-out', async () => {
  const scene = await SyncScene.create();
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { title: 'Laptop' });
  await scene.advance(10_000);

  await scene.laptop.session.logout();
  // Cleared after the logout, whose own requests do not count.
  scene.requests.length = 0;
  await scene.advance(60_000);

  expect(scene.requests).toEqual([]);
});

test('an edit is sent within 2 s although a remote change arrives every 400 ms', async () => {
  const scene = await SyncScene.create();
  scene.write('task', 'task-a', { title: 'Laptop' });

  // Five rounds of 401 ms make 2005 ms. A push delay that began anew with every remote change
  // would still be running at the end.
  for (let count = 0; count < 5; count++) {
    await scene.writeOnPhone('task', 'task-b', { title: `Phone ${count}` });
    await scene.advance(401);
  }

  expect(scene.stored('task', 'task-a')?.title).toBe('Laptop');
});
