import { afterEach, expect, test, vi } from 'vitest';
import type { ScheduledNotification } from '../../model/ipc/ScheduledNotification';
import { CardRecord } from '../../model/records/CardRecord';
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
  const store = {
    task: new Map(),
    card: new Map(cards.map((card) => [card.id, card])),
    section: new Map([['todo', { boardId: 'shop' }]]),
    board: new Map([['shop', {}]]),
  };
  const sync = { read: () => store, on: () => () => {} } as unknown as SyncBase;
  const shown: string[] = [];
  const manager = NotificationManager.create({
    provider: {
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

  vi.advanceTimersByTime(3_600_000);
  vi.stubEnv('TZ', 'America/New_York');
  vi.advanceTimersByTime(30 * 3_600_000);
  expect(shown).toEqual([expect.stringMatching(/^10:00 .*Call/), expect.stringMatching(/^14:00 .*Pay/)]);
  notifications.destroy();
  manager.destroy();
});
