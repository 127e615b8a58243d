import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { ChildIds } from '../../../model/store/SyncStore';
import { updateRecord } from '../updates/changeRecord';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { isMyDayEntryShown, StatusPositioning } from './StatusPositioning';

const { DEFAULT, PINNED } = MyDayEntryVisibilityStatus;

export interface NewMyDayEntry extends Pick<MyDayEntryRecord, 'referencedObjectId' | 'referencedObjectType'> {
  readonly objectInfo?: MyDayEntryRecord['objectInfo'];
  readonly userId: string;
  /** None: before all others. */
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
  const first = Positioning2.getModelWithMinPosition([...myDayEntries].filter(isMyDayEntryShown));
  return MyDayEntryRecord.create({
    ...reference,
    id,
    date: now,
    position: position ?? Positioning2.getNewFirst(first?.position),
    publicUserId: userId,
    dirty: 1,
  });
}

/** A checked entry is pinned no more, and one that is unpinned counts as added now. */
export function updateMyDayEntry(update: RecordUpdate<'myDayEntry'>, now = Date.now()): MyDayEntryRecord {
  const { clientSyncCounter } = update;
  let model = updateRecord('myDayEntry', update);
  if (update.key === 'status' && update.value === MyDayEntryStatus.CHECKED && isMyDayEntryShown(model)) {
    model = updateRecord('myDayEntry', { model, key: 'visibilityStatus', value: DEFAULT, clientSyncCounter });
  }
  if (update.model.visibilityStatus !== PINNED || model.visibilityStatus !== DEFAULT) return model;
  return updateRecord('myDayEntry', { model, key: 'date', value: now, clientSyncCounter });
}

/** A task that was put away leaves nothing to do for the day either. */
export function mapTaskStatusToMyDayEntryStatus(status: TaskStatus): MyDayEntryStatus {
  return status === TaskStatus.UNCHECKED ? MyDayEntryStatus.UNCHECKED : MyDayEntryStatus.CHECKED;
}

/** Lets the entries of a task follow its status, and adds them to those that the same batch has changed. */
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
    // Entries that are checked together must not all take the same place.
    const current = Array.from(entries.values(), (other) => changed.get(other.id) ?? other);
    const value = StatusPositioning.getStatusChangeNewPosition(current, entry);
    const model = updateMyDayEntry({ model: entry, key: 'status', value: status, clientSyncCounter });
    changed.set(id, updateMyDayEntry({ model, key: 'position', value, clientSyncCounter }));
  }
}
