/*
 * Runs SyncNotifications with the real notification and reminder managers on fake timers, and
 * replaces only the store and the display. The watch helper builds this setup from plain records
 * and returns what has rung, together with a function that sends an update as the store would.
 * Nothing is scheduled before the first check, so a test has to advance the clock to see a
 * reminder.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { TaskAlertType } from '../../model/enums/TaskAlertType';
import { TaskRepeatingMethod } from '../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../model/enums/TaskStatus';
import type { ScheduledNotification } from '../../model/ipc/ScheduledNotification';
import { CardRecord } from '../../model/records/CardRecord';
import { TaskAlertRecord } from '../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../model/records/TaskRecord';
import { createMainI18n } from '../createMainI18n';
import type { SyncBase } from '../sync/SyncBase';
import { CardReminderNotificationManager } from './CardReminderNotificationManager';
import { NotificationManager } from './NotificationManager';
import { SyncNotifications } from './SyncNotifications';
import { TaskReminderNotificationManager } from './TaskReminderNotificationManager';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

const DAY = 24 * 3_600_000;

interface Records {
  readonly task?: readonly TaskRecord[];
  readonly card?: readonly CardRecord[];
}

/** Schedules the reminders of these records. `shown` lists those that have rung, with the time in UTC. */
function watch({ task = [], card = [] }: Records) {
  const toMap = <Item extends { id: string }>(items: readonly Item[]) =>
    new Map(items.map((item) => [item.id, item]));
  // The section and its board must exist, because SyncNotifications passes over a card whose board
  // it can't find in the store.
  const store = {
    task: toMap(task),
    card: toMap(card),
    section: new Map([['todo', { boardId: 'shop' }]]),
    board: new Map([['shop', {}]]),
  };
  const listeners = new Map<string, (event: object) => void>();
  const on = (event: string, listener: (event: object) => void) => {
    listeners.set(event, listener);
    return () => {};
  };
  const sync = { read: () => store, on } as unknown as SyncBase;
  const shown: string[] = [];
  const manager = NotificationManager.create({
    provider: {
      // toISOString gives UTC whatever zone is stubbed, and the slice keeps hours and minutes,
      // such as 14:00.
      show: ({ title }: ScheduledNotification) =>
        void shown.push(`${new Date().toISOString().slice(11, 16)} ${title}`),
      onNotificationClick: () => () => {},
      onSnooze: () => () => {},
    },
  });
  const options = { i18n: createMainI18n(null), manager };
  const notifications = SyncNotifications.create({
    sync,
    manager,
    taskReminders: TaskReminderNotificationManager.create({ ...options, onTaskNotificationClick() {} }),
    cardReminders: CardReminderNotificationManager.create({ ...options, onCardNotificationClick() {} }),
  });
  onTestFinished(() => {
    notifications.destroy();
    manager.destroy();
  });
  return {
    shown,
    // Only the event carries the new records. The store behind read keeps the old ones, which a
    // full rebuild would bring back.
    update: ({ task = [], card = [] }: Records) =>
      listeners.get('will-update')?.({ task: toMap(task), card: toMap(card) }),
  };
}

test('a card that is due on a day is announced in the morning of the place where the user has travelled', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.useFakeTimers({ now: new Date('2027-01-10T12:00Z') });
  const createCard = (id: string, dueDate: string, value: string) =>
    CardRecord.create({
      id,
      name: id,
      sectionId: 'todo',
      dueDate,
      userReminders: [{ id, type: 'preset', value }],
    });
  const cards = [
    createCard('Pay', '2027-01-11', 'sameDayInMorning'),
    createCard('Call', '2027-01-11T10:00Z', 'onTime'),
  ];
  const { shown } = watch({ card: cards });

  // The check at 12:01 UTC schedules both cards by Berlin time. The zone changes only after that,
  // so an existing schedule has to be moved.
  vi.advanceTimersByTime(3_600_000);
  vi.stubEnv('TZ', 'America/New_York');
  vi.advanceTimersByTime(30 * 3_600_000);
  // Pay moves to 14:00 UTC, which is 09:00 in New York, and so rings after Call, whose due date
  // names an exact moment.
  expect(shown).toEqual([expect.stringMatching(/^10:00 .*Call/), expect.stringMatching(/^14:00 .*Pay/)]);
});

test('a daily task that was not ticked rings again on the next days, until it is completed', () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 10, 12) });
  const dueDate = new Date(2027, 0, 10, 8).getTime();
  const task = TaskRecord.create({
    id: 'pills',
    title: 'Pills',
    dueDate,
    repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY,
    alert: TaskAlertRecord.create({ type: TaskAlertType.OFFSET, repeatStartsOn: dueDate }),
  });
  const { shown, update } = watch({ task: [task] });
  vi.advanceTimersByTime(2 * DAY);
  // The reminder of 08:00 on the 10th has passed by the first check at 12:01, so the two that ring
  // by noon on the 12th are those of the 11th and the 12th.
  expect(shown).toHaveLength(2);
  update({ task: [task.set('status', TaskStatus.CHECKED)] });
  vi.advanceTimersByTime(2 * DAY);
  expect(shown).toHaveLength(2);
});
