import { expect, test, vi } from 'vitest';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { SyncScene } from './SyncScene';
import { writeRecord } from './writeRecord';

vi.mock('ws', () => import('./SimulatedSocket'));

/** Without letting the message pass. */
function write(window: DesktopSyncPrerender, changes: object): void {
  writeRecord(window, 'task', window.read().task.get('task-a') as object, changes);
}

test('each window announces a write once, with numbers that leave no gap', async () => {
  const scene = await SyncScene.create();
  const received = scene.laptop.windows.map((window) => {
    const events: string[] = [];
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

test('the echo of a first write does not take back a second', async () => {
  const scene = await SyncScene.create();
  const { window, laptop } = scene;
  write(window, { title: 'First' });
  laptop.pages.deliver(() => 0);
  write(window, { note: 'Second' });
  laptop.pages.deliver(() => 1);
  write(window, { priority: 'High' });

  laptop.pages.deliverAll();
  await scene.advance(600);

  expect(scene.stored('task', 'task-a')).toMatchObject({ title: 'First', note: 'Second', priority: 'High' });
});

test('nor does a recovery that was on its way to the window', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  scene.cloud.service.syncFaults.set({ times: 1, omitKind: 'tag' });
  scene.laptop.engine.syncWithoutActivate();
  await scene.cloud.advance(10);
  write(scene.window, { title: 'First' });

  scene.laptop.pages.deliver(() => 1);

  expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'First' });
});

test('a window that wrote while news came is told of the joined record', async () => {
  const scene = await SyncScene.create();
  await scene.writeOnPhone('task', 'task-a', { note: 'Phone' });
  await scene.cloud.advance(1);
  let announced: unknown;
  scene.window.on('will-update', ({ task }) => {
    announced = task.get('task-a');
  });

  write(scene.window, { title: 'Laptop' });
  scene.laptop.pages.deliverAll();

  expect(announced).toMatchObject({ title: 'Laptop', note: 'Phone' });
});
