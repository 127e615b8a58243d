import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { ChildIds } from '../../../model/store/SyncStore';
import { updateRecord } from '../updates/changeRecord';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { isMyDayEntryShown, StatusPositioning, sortMyDayEntries } from './StatusPositioning';

const { DEFAULT, PINNED } = MyDayEntryVisibilityStatus;

export interface NewMyDayEntry extends Pick<MyDayEntryRecord, 'referencedObjectId' | 'referencedObjectType'> {
  readonly objectInfo?: MyDayEntryRecord['objectInfo'];
  readonly userId: string;
  /** Defaults to the position right after the pinned entries. */
  readonly position?: string | null | undefined;
}

export function createMyDayEntry({
  myDayEntries,
  userId,
  position,
  id = createGlobalModelId('uuid4'),
  now = Date.now(),
  ...reference
}: NewMyDayEntry & {
  myDayEntries: Iterable<MyDayEntryRecord>;
  id?: string;
  now?: number;
}): MyDayEntryRecord {
  return MyDayEntryRecord.create({
    ...reference,
    id,
    date: now,
    position: position ?? StatusPositioning.getVisibilityChangeNewPosition(sortMyDayEntries(myDayEntries)),
    publicUserId: userId,
    dirty: 1,
  });
}

/** Checking an entry also unpins it, and unpinning an entry resets its date to `now`. */
export function updateMyDayEntry(update: RecordUpdate<'myDayEntry'>, now = Date.now()): MyDayEntryRecord {
  const { clientSyncCounter } = update;
  let model = updateRecord('myDayEntry', update);
  if (update.key === 'status' && update.value === MyDayEntryStatus.CHECKED && isMyDayEntryShown(model)) {
    model = updateRecord('myDayEntry', { model, key: 'visibilityStatus', value: DEFAULT, clientSyncCounter });
  }
  if (update.model.visibilityStatus !== PINNED || model.visibilityStatus !== DEFAULT) return model;
  return updateRecord('myDayEntry', { model, key: 'date', value: now, clientSyncCounter });
}

/** Archived and deleted tasks count as checked too. */
export function mapTaskStatusToMyDayEntryStatus(status: TaskStatus): MyDayEntryStatus {
  return status === TaskStatus.UNCHECKED ? MyDayEntryStatus.UNCHECKED : MyDayEntryStatus.CHECKED;
}

/**
 * If the edit changes a task's status, updates the task's My Day entries to match and adds them to `changed`,
 * which holds the entries already changed in this batch.
 */
export function updateRelatedMyDayEntriesIfNeeded(
  edit: RecordEdit<'task'>,
  entries: ReadonlyMap<string, MyDayEntryRecord>,
  tasksMyDayEntryIds: ChildIds,
  changed: Map<string, MyDayEntryRecord>,
  clientSyncCounter: number,
): void {
  if (edit.key !== 'status') return;
  const status = mapTaskStatusToMyDayEntryStatus(edit.value);
  for (const id of tasksMyDayEntryIds.get(edit.id) ?? []) {
    const entry = changed.get(id) ?? entries.get(id);
    if (entry?.referencedObjectId !== edit.id || entry.status === status) continue;
    // Include this batch's changes, so that entries checked together get different positions.
    const current = Array.from(entries.values(), (other) => changed.get(other.id) ?? other);
    const value = StatusPositioning.getStatusChangeNewPosition(current, entry);
    const model = updateMyDayEntry({ model: entry, key: 'status', value: status, clientSyncCounter });
    changed.set(id, updateMyDayEntry({ model, key: 'position', value, clientSyncCounter }));
  }
}
