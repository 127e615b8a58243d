import type { ScheduledNotification } from '../../model/ipc/ScheduledNotification';

/** A notification whose content is only created when it is due, because most reminders never are. */
interface DeferredNotification extends Pick<ScheduledNotification, 'id' | 'type' | 'dueDate'> {
  createContent(): Omit<ScheduledNotification, 'id' | 'type' | 'dueDate'>;
}

export type PendingNotification = ScheduledNotification | DeferredNotification;

function complete(notification: PendingNotification): ScheduledNotification {
  if ('title' in notification) return notification;
  const { createContent, ...schedule } = notification;
  return { ...schedule, ...createContent() };
}

interface Entry {
  notification: PendingNotification;
  dueDate: number;
  /** Increases with every insertion. Among equal due dates, the entry added last comes first. */
  sequence: number;
  /** The entry's current position in the heap. */
  index: number;
}

const comesBefore = (a: Entry, b: Entry) =>
  a.dueDate === b.dueDate ? a.sequence > b.sequence : a.dueDate < b.dueDate;

/** Notifications ordered by due date. A binary heap keeps edits cheap however many tasks have reminders. */
export class NotificationManagerNotifications {
  private readonly _entries = new Map<string, Entry>();
  private readonly _heap: Entry[] = [];
  private _lastSequence = 0;

  /** Replaces the notification with the same ID. Without a finite due date, it only removes that one. */
  set(notification: PendingNotification): void {
    const { id, dueDate } = notification;
    this.delete(id);
    if (dueDate === undefined || !Number.isFinite(dueDate)) return;
    const entry = { notification, dueDate, sequence: ++this._lastSequence, index: this._heap.length };
    this._entries.set(id, entry);
    this._heap.push(entry);
    this._restoreOrder(entry);
  }

  /** Replaces the title of a notification, if there is one with this ID. */
  rename(id: string, title: string): void {
    const entry = this._entries.get(id);
    if (entry) entry.notification = { ...complete(entry.notification), title };
  }

  delete(id: string): void {
    const entry = this._entries.get(id);
    if (!entry) return;
    this._entries.delete(id);
    const last = this._heap.pop();
    if (!last || last === entry) return;
    last.index = entry.index;
    this._heap[last.index] = last;
    this._restoreOrder(last);
  }

  deleteWhere(predicate: (notification: PendingNotification) => boolean): void {
    for (const [id, { notification }] of this._entries) if (predicate(notification)) this.delete(id);
  }

  clear(): void {
    this._entries.clear();
    this._heap.length = 0;
  }

  /** Removes and returns the notifications that are due at or before `time`, earliest first. */
  takeDue(time: number): ScheduledNotification[] {
    const due = this.valuesByDueDateRange(Number.NEGATIVE_INFINITY, time);
    for (const { id } of due) this.delete(id);
    return due.map(complete);
  }

  /** Returns the notifications that are due between `from` and `to`, both included, earliest first. */
  valuesByDueDateRange(from: number, to: number): PendingNotification[] {
    const found: Entry[] = [];
    const addFrom = (index: number) => {
      const entry = this._heap[index];
      // Everything below an entry is due after it, so most of the heap is never visited.
      if (!entry || entry.dueDate > to) return;
      if (entry.dueDate >= from) found.push(entry);
      addFrom(index * 2 + 1);
      addFrom(index * 2 + 2);
    };
    addFrom(0);
    return found.sort((a, b) => (comesBefore(a, b) ? -1 : 1)).map(({ notification }) => notification);
  }

  private _restoreOrder(entry: Entry): void {
    for (let other = this._findSwap(entry); other; other = this._findSwap(entry)) {
      const { index } = entry;
      entry.index = other.index;
      other.index = index;
      this._heap[entry.index] = entry;
      this._heap[other.index] = other;
    }
  }

  /** Returns the parent or child that is out of order with `entry`, if there is one. */
  private _findSwap(entry: Entry): Entry | undefined {
    const parent = entry.index > 0 ? this._heap[(entry.index - 1) >> 1] : undefined;
    if (parent && comesBefore(entry, parent)) return parent;
    const left = this._heap[entry.index * 2 + 1];
    const right = this._heap[entry.index * 2 + 2];
    const child = left && right && comesBefore(right, left) ? right : left;
    return child && comesBefore(child, entry) ? child : undefined;
  }
}
