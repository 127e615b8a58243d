import { TaskAlertType } from '../src/model/enums/TaskAlertType';
import { TaskAlertRecord } from '../src/model/records/TaskAlertRecord';
import { SyncStore } from '../src/model/store/SyncStore';
import { NotificationScene } from '../test/notifications/NotificationScene';
import type { Bench } from './Bench';

const HOUR = 3_600_000;

/** Returns a time within the next 1,000 hours. Consecutive indexes are far apart. */
const getDueDate = (index: number) => Date.now() + (1 + ((index * 7919) % 1000)) * HOUR;

function createStore(taskCount: number): SyncStore {
  const store = new SyncStore();
  const alert = TaskAlertRecord.create({ type: TaskAlertType.OFFSET, offset: 0 });
  for (let index = 0; index < taskCount; index++) {
    store.set('task', { id: `task-${index}`, title: `Task ${index}`, alert, dueDate: getDueDate(index) });
  }
  return store;
}

export default async function (bench: Bench): Promise<void> {
  const store = createStore(20_000);
  // A start runs this code once, before the engine has optimised it.
  await bench.measure(
    'notifications: scheduling 20,000 dated tasks at the start',
    'under 100 ms',
    () => new NotificationScene(store).start().destroy(),
    { runs: 1, warmUps: 0 },
  );

  for (const count of [200, 20_000]) {
    const scene = new NotificationScene(createStore(count));
    const notifications = scene.start();
    let edits = 0;
    await bench.measure(
      `notifications: 1,000 edits of a due date among ${count.toLocaleString('en')} dated tasks`,
      'the same for both sizes',
      () => {
        for (let turn = 0; turn < 1000; turn++)
          scene.edit('task', { id: 'task-100', dueDate: getDueDate(++edits) });
      },
    );
    notifications.destroy();
  }
}
