/*
 * Tests how the desktop sync uses its WebSocket and when it turns to HTTP instead. Frames sent
 * through the scene's socket reach the client as if from the service, and the recorded requests
 * show whether HTTP was needed. Time is advanced by hand, so the waits and time-outs can be
 * checked without real delays.
 */
import { expect, test, vi } from 'vitest';
import type { WebSocket } from 'ws';
import { SYNC_TIMINGS } from '../../src/main/sync/SyncTimings';
import {
  getFallbackWait,
  isServerPrevLastUpdateDateValid,
} from '../../src/main/sync/transport/WebSocketSyncAdapter';
import { SyncScene } from './SyncScene';

vi.mock('ws', () => import('./SimulatedSocket'));

async function createScene(): Promise<SyncScene> {
  const scene = await SyncScene.create();
  // Empties the list in place after the setup, so that a test sees only its own requests.
  scene.requests.length = 0;
  return scene;
}

test('syncs changes in both directions without an HTTP request', async () => {
  const scene = await createScene();
  scene.write('task', 'task-a', { title: 'Laptop' });
  await scene.bob.push({ card: [{ ...scene.bob.get('card', 'card-a'), name: 'Bob' }] });
  await scene.advance(1100);

  expect(scene.stored('task', 'task-a')?.title).toBe('Laptop');
  expect(scene.shown('card', 'card-a')).toMatchObject({ name: 'Bob' });
  expect(scene.requests).toEqual([]);
});

test('pulls again after missing a server push', async () => {
  const scene = await createScene();
  // Swallows just the next frame, which is the one that announces 'Missed'.
  const send = vi.spyOn(scene.socket as WebSocket, 'send').mockImplementationOnce(() => {});
  await scene.writeOnPhone('task', 'task-a', { title: 'Missed' });
  await scene.writeOnPhone('task', 'task-b', { title: 'Heard' });
  await scene.advance(10);

  // The swallowed frame, the one for 'Heard', and one more for the new pull, which brings the
  // missed title.
  expect(send).toHaveBeenCalledTimes(3);
  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'Missed' });
});

// A client that holds no date yet accepts a push without a previous date. Otherwise the two must
// be equal, as a difference means that a push was missed.
test.each([
  [0, undefined, true],
  [5, 0, false],
  [5, 5, true],
  [5, 6, false],
])('with lastUpdateDate %i, a prevLastUpdateDate of %s is valid: %s', (held, previous, expected) => {
  expect(isServerPrevLastUpdateDateValid(held, previous)).toBe(expected);
});

test.each([
  ['invalid JSON', 'Secret words', ['/sync']],
  ['a gateway error', '{"message":"Bad gateway"}', ['/sync']],
  ['a timeout', '{"type":"timeoutExceeded"}', ['/sync']],
  [
    'a message_too_large error',
    '{"type":"error","error_type":"message_too_large"}',
    ['/sync/job', '/sync/job/result'],
  ],
  ['an empty server push', '{"type":"syncFetch"}', ['/sync']],
  ['an unknown type', '{"type":"hello"}', []],
])('keeps syncing after a frame with %s, falling back to HTTP if needed', async (_, frame, paths) => {
  const scene = await createScene();
  scene.socket?.send(frame);
  await scene.advance(100);
  await scene.writeOnPhone('task', 'task-a', { title: 'Phone' });
  await scene.advance(1);

  // Sixteen characters are just enough for '/sync/job/result' and cut off whatever follows it.
  expect(scene.requests.map(({ path }) => path.slice(0, 16))).toEqual(paths);
  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'Phone' });
  expect(scene.errorLog).not.toContain('Secret');
});

test('the backoff grows with each fallback, up to a maximum', () => {
  // Converted to seconds. Each wait is twice the last one plus 10, until the step after 70 would
  // give 150 and the limit of 120 applies.
  const waits = [1, 2, 3, 4, 5, 6].map((attempt) => getFallbackWait(attempt, SYNC_TIMINGS) / 1000);
  expect(waits).toEqual([0, 10, 30, 70, 120, 120]);
});

test('sends a push over HTTP if it is too large for the WebSocket', async () => {
  const scene = await createScene();
  scene.write('task', 'task-a', { note: 'x'.repeat(32_768) });
  await scene.advance(600);
  expect(scene.requests).toHaveLength(1);
  expect(scene.stored('task', 'task-a')?.note).toHaveLength(32_768);
});

// The last column is the time in milliseconds until the push must be done. The first two failures
// are noticed at once, but silence only shows through a time-out.
test.each([
  ['the connection drops', (scene: SyncScene) => scene.connection.disconnect(), 1],
  ['the window loses focus', (scene: SyncScene) => scene.laptop.engine.setApplicationIsDeactivated(), 1],
  ['the service never responds over the socket', () => {}, 16_000],
])('a push completes even if %s', async (_, injectFailure, time) => {
  const scene = await createScene();
  // One sync gets no answer, which keeps the push open until the failure is injected.
  scene.cloud.service.syncFaults.set({ times: 1, silent: true });
  scene.write('task', 'task-a', { title: 'New' });
  await scene.advance(600);
  expect(scene.window.isSyncing()).toBe(true);

  injectFailure(scene);
  await scene.advance(time);

  expect([scene.window.isSyncing(), scene.window.isDirty()]).toEqual([false, false]);
});

test('reopens a closed socket after 30 seconds, and signs out if the token is rejected', async () => {
  const scene = await createScene();
  scene.socket?.close();
  await scene.advance(29_000);
  expect(scene.socket).toBeUndefined();
  // Brings the total to 30.1 seconds, just past the reopening.
  await scene.advance(1100);

  scene.socket?.send('{"type":"authFailed"}');
  await scene.advance(1);

  expect(scene.laptop.session.isLoggedIn()).toBe(false);
  expect(scene.socket).toBeUndefined();
});
