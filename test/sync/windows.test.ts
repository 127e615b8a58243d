/*
 * Runs a laptop's windows against one sync engine and delivers the messages between them by hand,
 * so that a test can fix how far each side lags behind. A window applies a write to its own mirror
 * at once; the engine learns of it on delivery and then informs the windows. Several tests create
 * such an overlap, deliver what is still waiting and check that no write is lost or undone.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { DesktopIpcAction } from '../../src/model/ipc/DesktopIpcAction';
import type { WillUpdateEvent } from '../../src/model/store/SyncStoreEvents';
import type { SyncIpcSnapshot } from '../../src/model/store/SyncStoreSnapshot';
import { createRandom } from '../createRandom';
import { SimulatedConnection } from './SimulatedConnection';
import { SyncClient } from './SyncClient';
import { SyncScene } from './SyncScene';
import { writeRecord } from './writeRecord';

vi.mock('ws', () => import('./SimulatedSocket'));

/** Writes to the window's mirror without delivering the message to the main process. */
function write(window: DesktopSyncPrerender, changes: object): void {
  // Copies the whole task from this window's mirror, so a window that lags behind also sends its
  // outdated fields. The tests of overlapping writes depend on that.
  writeRecord(window, 'task', window.read().task.get('task-a') as object, changes);
}

test('each window emits one event per write, with consecutive update versions', async () => {
  const scene = await SyncScene.create();
  const received = scene.laptop.windows.map((window) => {
    const events: string[] = [];
    // The baseline for the versions below: will-update must come with this number plus 1 and sync
    // with plus 2, and no other event of these two kinds may occur.
    const first = window.read().updateVersion;
    for (const name of ['will-update', 'sync'] as const) {
      window.on(name, ({ updateVersion }) => events.push(`${name} ${updateVersion - first}`));
    }
    return events;
  });

  scene.write('task', 'new', { categoryId: scene.phone.all('category')[0]?.id, title: 'New' });
  expect(scene.laptop.windows[1]?.read().task.get('new')?.title).toBe('New');
  await scene.advance(600);

  for (const events of received) expect(events).toEqual(['will-update 1', 'sync 2']);
});

test('a write is announced without the records that earlier writes have left unsynced', async () => {
  const scene = await SyncScene.create();
  // Keeps task-a unsynced, so that it is still waiting when the second write is announced.
  scene.connection.setDown(true);
  scene.write('task', 'task-a', { title: 'First' });
  const announced: string[][] = [];
  const note = ({ task }: WillUpdateEvent) => announced.push([...task.keys()]);
  scene.laptop.engine.on('will-update', note);
  for (const window of scene.laptop.windows) window.on('will-update', note);

  scene.write('task', 'task-b', { title: 'Second' });

  // One entry comes from the engine and one from each of the two windows.
  expect(announced).toEqual([['task-b'], ['task-b'], ['task-b']]);
});

test('a window that is still loading its records receives a change made meanwhile', async () => {
  const { laptop, window } = await SyncScene.create();
  const channel = laptop.pages.open();
  const opening = new DesktopSyncPrerender(channel);
  // The order matters: the snapshot is read before the change, and the change is delivered before
  // the snapshot is loaded. load must not let the older snapshot win.
  const records = channel.read(DesktopIpcAction.READ_SYNC) as SyncIpcSnapshot;
  write(window, { title: 'Meanwhile' });
  laptop.pages.deliverAll();

  opening.load(records);

  expect(opening.read().task.get('task-a')?.title).toBe('Meanwhile');
});

test.each([
  ['first sync', false],
  ['recovery', true],
])('a window that opens during a %s has the records and is ready', async (_, hasSynced) => {
  const { cloud, phone } = await SyncScene.create({ isWebSocketDisabled: true });
  const serviceOrigin = cloud.addConnection('tablet', new SimulatedConnection(cloud, createRandom(1)));
  const options = { token: phone.token, serviceOrigin, isWebSocketDisabled: true, windowCount: 0 };
  const tablet = new SyncClient(options);
  onTestFinished(() => tablet.remove());
  if (hasSynced) {
    // The first sync has to finish before the fault is set, since the fault applies once. It is
    // meant for the next sync, which then lacks the tags and leads to a recovery.
    await cloud.advance(100);
    cloud.service.syncFaults.set({ times: 1, omitKind: 'tag' });
    tablet.engine.syncWithoutActivate();
  }
  const channel = tablet.pages.open();
  const opening = new DesktopSyncPrerender(channel);
  const records = channel.read(DesktopIpcAction.READ_SYNC) as SyncIpcSnapshot;
  let resetCount = 0;
  opening.on('sync', ({ config }) => {
    if (config.shouldReset) resetCount++;
  });

  await cloud.advance(100);
  tablet.pages.deliverAll();
  opening.load(records);

  // The reset was delivered before load was called. It must reach the listener once, neither lost
  // nor repeated.
  expect(resetCount).toBe(1);
  expect(opening.read().task.size).toBeGreaterThan(0);
  expect(opening.isReady()).toBe(true);
});

test('the broadcast of a first write does not undo a second write', async () => {
  const scene = await SyncScene.create();
  const { window, laptop } = scene;
  write(window, { title: 'First' });
  laptop.pages.deliver(() => 0);
  write(window, { note: 'Second' });
  laptop.pages.deliver(() => 1);
  // Builds on the window's mirror. If the broadcast of the title had taken the note away there,
  // this write would pass the loss on.
  write(window, { priority: 'High' });

  laptop.pages.deliverAll();
  await scene.advance(600);

  expect(scene.stored('task', 'task-a')).toMatchObject({ title: 'First', note: 'Second', priority: 'High' });
});

test('a recovery sync event that is in transit does not undo a newer write', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  scene.cloud.service.syncFaults.set({ times: 1, omitKind: 'tag' });
  scene.laptop.engine.syncWithoutActivate();
  // Advances the cloud and not the whole scene, so the recovery event is still in transit when the
  // window writes.
  await scene.cloud.advance(10);
  write(scene.window, { title: 'First' });

  scene.laptop.pages.deliver(() => 1);

  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'First' });
});

test('a window whose write was rebased onto a remote change receives the merged record', async () => {
  const scene = await SyncScene.create();
  await scene.writeOnPhone('task', 'task-a', { note: 'Phone' });
  await scene.cloud.advance(1);
  let announced: unknown;
  scene.window.on('will-update', ({ task }) => {
    announced = task.get('task-a');
  });

  // The window's mirror still lacks the phone's note, which the engine has already received. The
  // last will-update after delivery must contain both fields.
  write(scene.window, { title: 'Laptop' });
  scene.laptop.pages.deliverAll();

  expect(announced).toMatchObject({ title: 'Laptop', note: 'Phone' });
});

test.each([
  ['sync', false],
  ['syncWithoutActivate', true],
] as const)("a window's %s reaches the engine with withoutActivate %s", async (method, withoutActivate) => {
  const { laptop } = await SyncScene.create();
  const sync = vi.spyOn(laptop.engine, 'sync');
  laptop.windows[0]?.[method]();
  laptop.pages.deliverAll();
  expect(sync).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ withoutActivate }));
});

test('the later of two windows that fill the same custom field wins, even if it lags behind', async () => {
  const scene = await SyncScene.create();
  const { laptop, phone } = scene;
  const [first, second] = laptop.windows as [DesktopSyncPrerender, DesktopSyncPrerender];
  await phone.post('/me/custom_fields/save', { id: 'size', boardId: 'board', name: 'Size', type: 'TEXT' });
  await scene.advance(1000);
  // Syncs one write but delivers the messages in part, so that one window falls behind the other.
  write(first, { title: 'Sent' });
  laptop.pages.deliver(() => 0);
  await scene.cloud.advance(1000);
  laptop.pages.deliver(() => 1);

  const key = { id: 'size-a', cardId: 'card-a', customFieldId: 'size' };
  writeRecord(first, 'customFieldValue', key, { value: { text: 'First' } });
  laptop.pages.deliver(() => 0);
  // writeRecord stamps the value with this window's own counter, which can be older than the first
  // window's. Second must win all the same, because it was written later.
  writeRecord(second, 'customFieldValue', key, { value: { text: 'Second' } });
  laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.stored('customFieldValue', 'size-a')).toMatchObject({ value: { text: 'Second' } });
});
