/*
 * Builds a new record from a fixed set of a task's fields, giving it its own id, `now` as creation
 * date and the dirty mark; a missing note becomes an empty text.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { TaskRecord } from '../../../model/records/TaskRecord';

export function cloneTask(task: TaskRecord, now: number, id = createGlobalModelId()): TaskRecord {
  const { alert, categoryId, dueDate, labels, note, parentGlobalTaskId } = task;
  const { position, priority, repeatingMethod, status, title } = task;
  return TaskRecord.create({
    id,
    alert,
    categoryId,
    dueDate,
    labels,
    note: note ?? '',
    parentGlobalTaskId,
    position,
    priority,
    repeatingMethod,
    status,
    title,
    creationDate: now,
    dirty: 1,
  });
}
