import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { DesktopNotificationsManagerPrerender } from '../../src/bridge/DesktopNotificationsManagerPrerender';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { NotificationType } from '../../src/model/enums/NotificationType';
import { TaskAlertType } from '../../src/model/enums/TaskAlertType';
import { TaskStatus } from '../../src/model/enums/TaskStatus';
import type { CardReminder } from '../../src/model/records/CardReminder';
import { TaskAlertRecord } from '../../src/model/records/TaskAlertRecord';
import { NotificationScene } from './NotificationScene';

const SECOND = 1000;
const MINUTE = 60_000;
const NOW = new Date(2030, 5, 10, 8, 0).getTime();
const alert = TaskAlertRecord.create({ type: TaskAlertType.OFFSET, offset: 0 });
const TASK = { id: 'milk', title: 'Buy milk', alert, dueDate: NOW + 10 * MINUTE };
const CARD = { id: 'launch', name: 'Launch', sectionId: 'open', status: CardStatus.ACTIVE };

beforeEach(() => void vi.useFakeTimers({ now: NOW }));
afterEach(() => void vi.useRealTimers());

function start(options?: Parameters<NotificationScene['start']>[0]) {
  const scene = new NotificationScene();
  scene.store.set('board', { id: 'plan' });
  scene.store.set('section', { id: 'open', boardId: 'plan' });
  scene.store.set('task', TASK);
  const main = scene.start(options);
  onTestFinished(() => main.destroy());
  const shown = scene.desktop.notifications;
  /** Advances the clock and returns the titles of the notifications that were shown meanwhile. */
  const wait = (milliseconds: number) => {
    const count = shown.length;
    vi.advanceTimersByTime(milliseconds);
    return shown.slice(count).map(({ options }) => options.title);
  };
  const page = DesktopNotificationsManagerPrerender.create(scene.messages.open());
  return { scene, manager: main.manager, shown, wait, page };
}

const reminder = (type: CardReminder['type'], value: string): CardReminder => ({ id: value, type, value });

test('a reminder rings once at its time, also if the task is edited at that very moment', () => {
  const { scene, wait } = start();
  expect(wait(10 * MINUTE - 1)).toEqual([]);
  expect(wait(1)).toEqual(['Buy milk']);
  scene.edit('task', { id: 'milk', title: 'Buy oat milk' });
  expect(wait(60 * MINUTE)).toEqual([]);
});

test('a stored reminder that comes due between the start and the first check rings', () => {
  const { manager, shown } = start();
  vi.setSystemTime(TASK.dueDate + SECOND);
  manager.showDueNotifications();
  expect(shown.map(({ options }) => options.title)).toEqual(['Buy milk']);
});

test('a task that is edited between its due time and the next check still rings', () => {
  const { scene, wait } = start();
  scene.edit('task', { id: 'milk', dueDate: NOW + 5 * SECOND });
  wait(10 * SECOND);
  scene.edit('task', { id: 'milk', title: 'Buy oat milk' });
  expect(wait(60 * MINUTE)).toEqual(['Buy oat milk']);
});

test.each<[string, (scene: NotificationScene) => unknown]>([
  ['is completed', (scene) => scene.edit('task', { id: 'milk', status: TaskStatus.CHECKED })],
  ['loses its alert', (scene) => scene.edit('task', { id: 'milk', alert: null })],
  [
    'gets an offset',
    (scene) => scene.edit('task', { id: 'milk', alert: TaskAlertRecord.create({ ...alert, offset: 15 }) }),
  ],
  ['moves into the past', (scene) => scene.edit('task', { id: 'milk', dueDate: NOW - MINUTE })],
  ['is deleted elsewhere', (scene) => scene.remove('task', 'milk')],
  ['is missing after a full download', (scene) => scene.remove('task', 'milk', { shouldReset: true })],
  ['belongs to a user who signed out', (scene) => scene.session.logout()],
])('nothing rings for a task that %s', (_, change) => {
  // Before and after the first check, which builds the schedule.
  for (const delay of [0, MINUTE]) {
    vi.setSystemTime(NOW);
    const { scene, wait } = start();
    wait(delay);
    change(scene);
    expect(wait(60 * MINUTE)).toEqual([]);
  }
});

test('a snooze can be repeated, survives other edits, and ends when its task is completed', () => {
  const { scene, shown, wait } = start();
  scene.edit('task', { id: 'milk', note: 'Not synced yet' });
  wait(10 * MINUTE);
  shown[0]?.emit('button', 0);
  scene.edit('task', { id: 'bread', title: 'Buy bread' });
  scene.edit('task', { id: 'milk', position: '8000' });
  expect(wait(14 * MINUTE)).toEqual([]);
  expect(wait(MINUTE)).toEqual(['Buy milk']);
  shown[1]?.emit('button', 2);
  expect(wait(179 * MINUTE)).toEqual([]);
  expect(wait(MINUTE)).toEqual(['Buy milk']);
  shown[2]?.emit('button', 1);
  scene.edit('task', { id: 'milk', status: TaskStatus.CHECKED });
  expect(wait(120 * MINUTE)).toEqual([]);
});

test('a snoozed task or card that is renamed rings with its new name', () => {
  const { scene, shown, wait } = start();
  const dueDate = new Date(TASK.dueDate).toISOString();
  scene.edit('card', { ...CARD, dueDate, userReminders: [reminder('preset', 'onTime')] });
  expect(wait(10 * MINUTE).sort()).toEqual(['Buy milk', 'Launch']);
  for (const notification of [...shown]) notification.emit('button', 0);
  scene.edit('task', { id: 'milk', title: 'Buy oat milk' });
  scene.edit('card', { id: 'launch', name: 'Launch at noon' });
  expect(wait(14 * MINUTE)).toEqual([]);
  expect(wait(MINUTE).sort()).toEqual(['Buy oat milk', 'Launch at noon']);
  expect(wait(60 * MINUTE)).toEqual([]);
});

test('a clock that was ahead and is set back silences no reminder and prolongs no snooze', () => {
  const { scene, shown, wait } = start();
  wait(MINUTE);
  // Until the clock is corrected, these times seem to be in the past.
  scene.edit('task', { ...TASK, id: 'early', title: 'Ahead', dueDate: Date.now() + MINUTE });
  expect(wait(MINUTE)).toEqual(['Ahead']);
  shown[0]?.emit('button', 0);
  scene.edit('task', { ...TASK, id: 'bread', title: 'Buy bread', dueDate: NOW - 30 * MINUTE });
  vi.setSystemTime(NOW - 60 * MINUTE);
  expect(wait(14 * MINUTE)).toEqual([]);
  expect(wait(2 * MINUTE)).toEqual(['Ahead']);
  expect(wait(14 * MINUTE)).toEqual(['Buy bread']);
});

test('a desktop with two buttons offers the shorter snoozes, and a title cannot break the toast', () => {
  const { scene, shown, wait } = start({ buttonLimit: 2 });
  scene.edit('task', { id: 'milk', title: `</text>"M&M's" {x}` });
  wait(10 * MINUTE);
  expect(shown[0]?.options.buttons).toEqual(['Snooze for 15 minutes', 'Snooze for 1 hour']);
  expect(shown[0]?.options.toastXml).toContain('>&lt;/text&gt;&quot;M&amp;M&#39;s&quot; {x}</text>');
});

const NOON_UTC = new Date(2030, 5, 11, 12).toISOString();

test.each([
  [
    {
      dueDate: NOON_UTC,
      userReminders: [reminder('preset', 'onTime'), reminder('customRelative', '2_hours')],
    },
    ['11 10:00', '11 12:00'],
  ],
  [
    {
      dueDate: '2030-06-12',
      userReminders: [reminder('preset', 'onTime'), reminder('customRelative', '1_days')],
    },
    ['11 9:00'],
  ],
  [
    {
      dueDate: NOON_UTC,
      userReminders: [reminder('preset', 'sameDayInMorning'), reminder('preset', 'unknown')],
    },
    [],
  ],
  [
    {
      dueDate: NOON_UTC,
      startDate: '2030-06-10',
      userReminders: [reminder('presetFromStartDate', 'sameDayInMorning')],
    },
    ['10 9:00'],
  ],
  [{ dueDate: NOON_UTC, userReminders: [reminder('presetFromStartDate', 'sameDayInMorning')] }, []],
  [{ dueDate: NOON_UTC, sectionId: 'unknown', userReminders: [reminder('preset', 'onTime')] }, []],
])('the card %j rings at %j', (fields, expected) => {
  const { scene, manager, wait } = start();
  scene.remove('task', 'milk');
  const times: string[] = [];
  manager.addNotificationShowRequestedListener(() => {
    const now = new Date();
    times.push(`${now.getDate()} ${now.getHours()}:${String(now.getMinutes()).padStart(2, '0')}`);
  });
  scene.edit('card', { ...CARD, ...fields });
  wait(3 * 24 * 60 * MINUTE);
  expect(times).toEqual(expected);
});

test.each<[string, (scene: NotificationScene) => void]>([
  ['checked', (scene) => scene.edit('card', { id: 'launch', isChecked: true })],
  ['archived', (scene) => scene.edit('card', { id: 'launch', status: CardStatus.ARCHIVED })],
  ['deleted', (scene) => scene.remove('card', 'launch')],
])('a card with too many reminders stays silent once it is %s', (_, change) => {
  const { scene, wait } = start();
  const userReminders = [1, 2, 3, 4, 5, 6, 7].map((count) => reminder('customRelative', `${count}_hours`));
  scene.edit('card', { ...CARD, dueDate: NOON_UTC, userReminders });
  change(scene);
  expect(wait(2 * 24 * 60 * MINUTE)).toEqual(['Buy milk']);
});

test.each([
  [NotificationType.TASK_REMINDER, { taskId: 'milk' }, [{ action: 'opentask', taskid: 'milk' }]],
  [
    NotificationType.CARD_REMINDER,
    { cardId: 'launch', boardId: 'team' },
    [{ action: 'opencard', cardid: 'launch' }],
  ],
  [NotificationType.CALENDAR_EVENT, { eventId: 'lunch' }, []],
  [
    NotificationType.PUSH_NOTIFICATION,
    { customData: { action: 'velmo://velmo?action=openboard&boardid=plan' } },
    [{ action: 'openboard', boardid: 'plan' }],
  ],
  [
    NotificationType.PUSH_NOTIFICATION,
    { customData: { action: 'no URL' } },
    [{ action: 'opennotificationcenter' }],
  ],
  [NotificationType.PUSH_NOTIFICATION, { customData: null }, [{ action: 'opennotificationcenter' }]],
])('a click on a notification of type %i with %j reaches the pages and opens %j', (type, meta, deepLinks) => {
  const { scene, manager, shown, page } = start();
  const onClick = vi.fn();
  page.addNotificationClickListener(onClick);
  manager.show({ id: 'one', type, title: 'Title', meta });
  shown[0]?.emit('click');
  scene.messages.deliverAll();
  expect(onClick.mock.calls).toEqual([[{ id: 'one', type, meta }]]);
  expect(scene.deepLinks).toEqual(deepLinks);
  // The page that announced an event opens it itself.
  expect(scene.broughtToFront).toBe(type === NotificationType.CALENDAR_EVENT ? 1 : 0);
});

test('with the switch stored as off, reminders only reach the pages until one of them unmutes', () => {
  const { scene, wait, page } = start({ storedSwitch: '0' });
  const onRequest = vi.fn();
  page.addNotificationShowRequestedListener(onRequest);
  expect(page.isMuted()).toBe(true);
  expect(wait(10 * MINUTE)).toEqual([]);
  page.unmute();
  scene.messages.deliverAll();
  expect(onRequest.mock.calls).toMatchObject([
    [{ isMuted: true, notification: { id: 'taskReminder-milk' } }],
  ]);
  scene.edit('task', { id: 'milk', dueDate: NOW + 20 * MINUTE });
  expect(wait(10 * MINUTE)).toEqual(['Buy milk']);
});

test("a page's cancel-all removes its calendar events but no reminders", () => {
  const { scene, shown, wait, page } = start();
  const event = { type: NotificationType.CALENDAR_EVENT, dueDate: NOW + MINUTE };
  page.scheduleNotification({ ...event, id: 'calendar-event:a', title: 'Lunch' });
  page.cancelAllNotification();
  page.scheduleNotification({ ...event, id: 'calendar-event:b', title: 'Dinner' });
  scene.messages.deliverAll();
  expect(wait(10 * MINUTE)).toEqual(['Dinner', 'Buy milk']);
  expect(shown[0]?.options).toEqual({ title: 'Dinner', body: '' });
});

test('a computer that wakes up announces the event that is taking place, but none that is over', () => {
  const { scene, manager, shown, page } = start();
  const event = { type: NotificationType.CALENDAR_EVENT, dueDate: NOW + MINUTE };
  page.scheduleNotification({
    ...event,
    id: 'calendar-event:a',
    title: 'Lunch',
    expiresAt: NOW + 60 * MINUTE,
  });
  page.scheduleNotification({
    ...event,
    id: 'calendar-event:b',
    title: 'Fair',
    expiresAt: NOW + 61 * MINUTE,
  });
  scene.messages.deliverAll();
  vi.setSystemTime(NOW + 60 * MINUTE);
  manager.showDueNotifications();
  expect(shown.map(({ options }) => options.title)).toEqual(['Fair', 'Buy milk']);
});
