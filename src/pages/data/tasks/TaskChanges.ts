import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { FileAttachmentRecord } from '../../../model/records/FileAttachmentRecord';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateRelatedMyDayEntriesIfNeeded } from '../myDay/myDayEntryUpdates';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateTask } from './updateTask';

export type TaskChangesStore = Pick<
  SyncStoreSnapshot,
  'task' | 'myDayEntry' | 'tasksMyDayEntryIds' | 'clientSyncCounter'
>;

export interface TaskUpdates {
  readonly attachment: readonly FileAttachmentRecord[];
  readonly task: readonly TaskRecord[];
  readonly myDayEntry: readonly MyDayEntryRecord[];
}

/**
 * Accumulates task edits, each applied on top of the previous ones, together with the resulting changes to My
 * Day entries. It does not write to the store; pass `toUpdates()` to `update` for that.
 */
export class TaskChanges {
  readonly attachments = new Map<string, FileAttachmentRecord>();
  readonly tasks = new Map<string, TaskRecord>();
  readonly myDayEntries = new Map<string, MyDayEntryRecord>();

  constructor(private readonly _store: TaskChangesStore) {}

  getTask(id: string): TaskRecord | undefined {
    return this.tasks.get(id) ?? this._store.task.get(id);
  }

  /** Yields the store's tasks with the changes applied. */
  *getTasks(): Generator<TaskRecord> {
    for (const task of this._store.task.values()) yield this.tasks.get(task.id) ?? task;
  }

  /** Does nothing if the task doesn't exist or already has the value. */
  edit(edit: RecordEdit<'task'>): void {
    const model = this.getTask(edit.id);
    if (!model || model[edit.key] === edit.value) return;
    const { clientSyncCounter } = this._store;
    this.tasks.set(edit.id, updateTask({ ...edit, model, clientSyncCounter }));
    this.updateMyDayEntries(edit);
  }

  /** Updates the My Day entries of a task as if the task had been edited like this. */
  updateMyDayEntries(edit: RecordEdit<'task'>): void {
    const { myDayEntry, tasksMyDayEntryIds, clientSyncCounter } = this._store;
    updateRelatedMyDayEntriesIfNeeded(
      edit,
      myDayEntry,
      tasksMyDayEntryIds,
      this.myDayEntries,
      clientSyncCounter,
    );
  }

  archive(id: string): void {
    this.edit({ id, key: 'status', value: TaskStatus.DONE });
  }

  add({ attachment, task }: Omit<TaskUpdates, 'myDayEntry'>): void {
    for (const record of attachment) this.attachments.set(record.id, record);
    for (const record of task) this.tasks.set(record.id, record);
  }

  /** Returns undefined if nothing has changed. */
  toUpdates(): TaskUpdates | undefined {
    if (this.tasks.size + this.myDayEntries.size === 0) return undefined;
    return {
      attachment: [...this.attachments.values()],
      task: [...this.tasks.values()],
      myDayEntry: [...this.myDayEntries.values()],
    };
  }
}
