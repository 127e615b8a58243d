import { isEqual, pick } from 'es-toolkit';
import { Cleanup } from '../../base/Cleanup';
import type { CardRecord } from '../../model/records/CardRecord';
import type { TaskRecord } from '../../model/records/TaskRecord';
import type { SyncEvent } from '../../model/store/SyncStoreEvents';
import type { SyncBase } from '../sync/SyncBase';
import type { CardReminderNotificationManager } from './CardReminderNotificationManager';
import type { NotificationManager } from './NotificationManager';
import type { TaskReminderNotificationManager } from './TaskReminderNotificationManager';

/** What a reminder's time and text depend on. */
const TASK_FIELDS = ['title', 'status', 'dueDate', 'alert'] as const;
const CARD_FIELDS = [
  'name',
  'status',
  'isChecked',
  'startDate',
  'dueDate',
  'userReminders',
  'sectionId',
] as const;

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
      manager.addBeforeCheckListener(({ isClockSetBack }) => {
        if (isScheduled && !isClockSetBack) return;
        isScheduled = true;
        instance._rescheduleAll();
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

  constructor(private readonly _options: Options) {}

  destroy(): void {
    this._cleanup.run();
  }

  private _rescheduleAll(): void {
    this._tasks.clear();
    this._cards.clear();
    this._update(this._options.sync.read());
  }

  private _update(records: {
    task: ReadonlyMap<string, TaskRecord>;
    card: ReadonlyMap<string, CardRecord>;
  }): void {
    for (const task of records.task.values()) this._updateTask(task);
    const store = this._options.sync.read();
    for (const card of records.card.values()) this._updateCard(card, store);
  }

  private _handleSync({ config, deletions, updates }: SyncEvent): void {
    const store = this._options.sync.read();
    // A response that replaces the whole store doesn't list the records that are gone.
    for (const id of config.shouldReset ? this._tasks.keys() : deletions.task) {
      if (store.task.has(id)) continue;
      this._tasks.delete(id);
      this._options.taskReminders.cancelTaskReminder(id);
    }
    for (const id of config.shouldReset ? this._cards.keys() : deletions.card) {
      if (store.card.has(id)) continue;
      this._cards.delete(id);
      this._options.cardReminders.cancelCardReminders(id);
    }
    for (const id of updates.task) {
      const task = store.task.get(id);
      if (task) this._updateTask(task);
    }
    for (const id of updates.card) {
      const card = store.card.get(id);
      if (card) this._updateCard(card, store);
    }
  }

  private _updateTask(task: TaskRecord): void {
    if (hasSameFields(this._tasks.get(task.id), task, TASK_FIELDS)) return;
    this._tasks.set(task.id, task);
    this._options.taskReminders.updateTaskReminder(task);
  }

  private _updateCard(card: CardRecord, store: ReturnType<SyncBase['read']>): void {
    if (hasSameFields(this._cards.get(card.id), card, CARD_FIELDS)) return;
    const boardId = store.section.get(card.sectionId)?.boardId;
    if (boardId === undefined || !store.board.has(boardId)) return;
    this._cards.set(card.id, card);
    this._options.cardReminders.updateCardReminders(card, boardId);
  }
}
