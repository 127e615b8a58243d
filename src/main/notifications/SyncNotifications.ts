/*
 * Compares tasks and cards from the store with the records that their reminders were last
 * scheduled from, and hands on only the differences. Store events and the notification manager's
 * checks both lead to _updateTasks and _updateCards, which separate changed records, to be
 * scheduled anew, from those that were only renamed. The first check builds the schedule. Later
 * ones follow the system's time zone, or rebuild everything if the clock was set back.
 */
import { isEqual, pick } from 'es-toolkit';
import { Cleanup } from '../../base/Cleanup';
import { nonNullableGuard } from '../../base/nonNullableGuard';
import { getSystemTimeZone } from '../../i18n/timeZones/getSystemTimeZone';
import { isDateAndTime } from '../../model/cards/cardDueDate';
import type { CardRecord } from '../../model/records/CardRecord';
import type { TaskRecord } from '../../model/records/TaskRecord';
import type { SyncEvent } from '../../model/store/SyncStoreEvents';
import type { SyncBase } from '../sync/SyncBase';
import type { CardOnBoard, CardReminderNotificationManager } from './CardReminderNotificationManager';
import type { NotificationManager } from './NotificationManager';
import type { TaskReminderNotificationManager } from './TaskReminderNotificationManager';

/** What a reminder's time depends on. */
const TASK_FIELDS = ['status', 'dueDate', 'alert'] as const;
/**
 * Includes the section, since the board that is handed on with a card is looked up through it.
 */
const CARD_FIELDS = ['status', 'isChecked', 'startDate', 'dueDate', 'userReminders', 'sectionId'] as const;

/**
 * Values are compared deeply, so a new record with an equal alert counts as unchanged. A record
 * not seen before never does.
 */
const hasSameFields = <T extends object>(a: T | undefined, b: T, fields: readonly (keyof T)[]) =>
  a === b || (a !== undefined && isEqual(pick(a, fields), pick(b, fields)));

interface Options {
  sync: Pick<SyncBase, 'read' | 'on'>;
  manager: Pick<NotificationManager, 'addBeforeCheckListener'>;
  taskReminders: TaskReminderNotificationManager;
  cardReminders: CardReminderNotificationManager;
}

/** Keeps the scheduled reminders in step with the tasks and cards in the store. */
export class SyncNotifications {
  static create(options: Options): SyncNotifications {
    const { sync, manager } = options;
    const instance = new SyncNotifications(options);
    instance._cleanup.add(sync.on('will-update', (event) => instance._update(event)));
    instance._cleanup.add(sync.on('sync', (event) => instance._handleSync(event)));
    // Nothing reads the schedule before the first check, so building it needn't delay the start.
    let isScheduled = false;
    instance._cleanup.add(
      manager.addBeforeCheckListener(({ isClockSetBack, lastCheckTime }) => {
        if (isScheduled && !isClockSetBack) instance._followTimeZone();
        else instance._rescheduleAll();
        isScheduled = true;
        // Must follow the scheduling above, which tells it when each repeating task was last due.
        // If the first check is at 12:01, a daily task due at 08:00 is dropped there as past and
        // moved here to 08:00 on the next day.
        options.taskReminders.repeatTasksReminderNotifications(lastCheckTime);
      }),
    );
    return instance;
  }

  private readonly _cleanup = new Cleanup();
  /**
   * The records that the schedule is based on. Rescheduling a reminder ends its snooze, which an edit of
   * something else, such as the task's position, must not do.
   */
  private readonly _tasks = new Map<string, TaskRecord>();
  private readonly _cards = new Map<string, CardRecord>();
  private _timeZone = getSystemTimeZone();

  constructor(private readonly _options: Options) {}

  /**
   * Ends the subscriptions only. Reminders already scheduled stay in the manager.
   */
  destroy(): void {
    this._cleanup.run();
  }

  private _rescheduleAll(): void {
    // With both maps empty, no record compares as unchanged, so the update schedules them all
    // again.
    this._tasks.clear();
    this._cards.clear();
    this._update(this._options.sync.read());
  }

  /** The reminders of a card that is due on a day, not at a time, ring at an hour of the user's own day. */
  private _followTimeZone(): void {
    const timeZone = getSystemTimeZone();
    if (timeZone === this._timeZone) return;
    this._timeZone = timeZone;
    for (const [id, { startDate, dueDate }] of this._cards) {
      // One date without a time is enough, as reminders can count from either date. A forgotten
      // card counts as changed in _updateCards, while the others are skipped there.
      if ([startDate, dueDate].some((date) => date && !isDateAndTime(date))) this._cards.delete(id);
    }
    this._updateCards(this._options.sync.read().card.values());
  }

  /**
   * A record that is absent here keeps its reminders. Only _handleSync cancels those of deleted
   * records.
   */
  private _update(records: {
    task: ReadonlyMap<string, TaskRecord>;
    card: ReadonlyMap<string, CardRecord>;
  }): void {
    this._updateTasks(records.task.values());
    this._updateCards(records.card.values());
  }

  private _handleSync({ config, deletions, updates }: SyncEvent): void {
    const store = this._options.sync.read();
    // A response that replaces the whole store doesn't list the records that are gone.
    const tasks = [...(config.shouldReset ? this._tasks.keys() : deletions.task)];
    const cards = [...(config.shouldReset ? this._cards.keys() : deletions.card)];
    // An ID that is still in the store is not treated as deleted. After a reset, remembered tasks
    // a and b and a store with a and c leave only b to cancel.
    const deletedTasks = tasks.filter((id) => !store.task.has(id));
    const deletedCards = cards.filter((id) => !store.card.has(id));
    for (const id of deletedTasks) this._tasks.delete(id);
    for (const id of deletedCards) this._cards.delete(id);
    this._options.taskReminders.cancelTasksReminderNotifications(deletedTasks);
    this._options.cardReminders.cancelCardsReminderNotifications(deletedCards);
    this._updateTasks(Array.from(updates.task, (id) => store.task.get(id)).filter(nonNullableGuard));
    this._updateCards(Array.from(updates.card, (id) => store.card.get(id)).filter(nonNullableGuard));
  }

  private _updateTasks(tasks: Iterable<TaskRecord>): void {
    const changed: TaskRecord[] = [];
    const renamed: TaskRecord[] = [];
    for (const task of tasks) {
      const last = this._tasks.get(task.id);
      const isSame = hasSameFields(last, task, TASK_FIELDS);
      if (isSame && last?.title === task.title) continue;
      this._tasks.set(task.id, task);
      // A task with both a new title and a new due date goes only to the changed ones, since
      // scheduling it anew also takes the new title.
      (isSame ? renamed : changed).push(task);
    }
    this._options.taskReminders.updateTasksReminderNotifications(changed);
    this._options.taskReminders.renameTasksReminderNotifications(renamed);
  }

  private _updateCards(cards: Iterable<CardRecord>): void {
    const store = this._options.sync.read();
    const changed: CardOnBoard[] = [];
    const renamed: CardOnBoard[] = [];
    for (const card of cards) {
      const last = this._cards.get(card.id);
      const isSame = hasSameFields(last, card, CARD_FIELDS);
      if (isSame && last?.name === card.name) continue;
      const boardId = store.section.get(card.sectionId)?.boardId;
      // The card is not remembered here, so one that arrives before its section or board still
      // counts as new the next time it is passed in.
      if (boardId === undefined || !store.board.has(boardId)) continue;
      this._cards.set(card.id, card);
      (isSame ? renamed : changed).push({ card, boardId });
    }
    this._options.cardReminders.updateCardsReminderNotifications(changed);
    this._options.cardReminders.renameCardsReminderNotifications(renamed);
  }
}
