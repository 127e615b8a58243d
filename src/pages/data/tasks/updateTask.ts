import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { changeRecord, updateRecord } from '../updates/changeRecord';
import type { RecordUpdate } from '../updates/RecordEdit';

export function updateTask(update: RecordUpdate<'task'>): TaskRecord {
  if (update.key !== 'status') return updateRecord('task', update);
  const { model, value: status, clientSyncCounter } = update;
  const deleted = status === TaskStatus.DONE || status === TaskStatus.DELETED ? 1 : 0;
  return changeRecord('task', model, { status, deleted }, clientSyncCounter);
}
