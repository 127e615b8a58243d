/*
 * Measures what notifications cost when very many tasks have a due date: the start, the first
 * check, and later edits. The start and the first check share one scene and must run in this
 * order, since the check uses what the start returned. The edits are then timed with 200 and with
 * 20,000 tasks, to show whether their cost depends on the number of tasks.
 */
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
    // Index 0 is due in 1 hour, index 1 in 920 hours and index 2 in 839. Any 1,000 consecutive
    // indexes use each hour once, so 20,000 tasks put 20 on each.
    store.set('task', { id: `task-${index}`, title: `Task ${index}`, alert, dueDate: getDueDate(index) });
  }
  return store;
}

export default async function (bench: Bench): Promise<void> {
  const startScene = new NotificationScene(createStore(20_000));
  let started: ReturnType<NotificationScene['start']> | undefined;
  // A start runs this code once, before the engine has optimised it.
  const onlyOnce = { runs: 1, warmUps: 0 };
  await bench.measure(
    'notifications: the start with 20,000 dated tasks',
    'under 100 ms',
    () => {
      // Kept outside the timed function, because the next measurement and `destroy` need it.
      started = startScene.start();
    },
    onlyOnce,
  );
  await bench.measure(
    'notifications: their first check 30 s later, which builds the schedule',
    '',
    () => started?.manager.showDueNotifications(),
    onlyOnce,
  );
  started?.destroy();

  for (const count of [200, 20_000]) {
    const scene = new NotificationScene(createStore(count));
    const notifications = scene.start();
    // Builds the schedule before the clock runs, so that the edits are timed against an existing
    // one.
    notifications.manager.showDueNotifications();
    // Keeps counting across runs, so a run doesn't begin with the due date that the previous one
    // ended with.
    let edits = 0;
    await bench.measure(
      `notifications: 1,000 edits of a due date among ${count.toLocaleString('en')} dated tasks`,
      'the same for both sizes',
      () => {
        // `task-100` exists in both sizes. Its first edit moves it from 901 to 920 hours ahead,
        // and later ones jump just as irregularly.
        for (let turn = 0; turn < 1000; turn++)
          scene.edit('task', { id: 'task-100', dueDate: getDueDate(++edits) });
      },
    );
    notifications.destroy();
  }
}
