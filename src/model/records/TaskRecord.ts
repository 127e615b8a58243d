import { logError } from '../../base/logError';
import { TaskPriority } from '../enums/TaskPriority';
import { TaskRepeatingMethod } from '../enums/TaskRepeatingMethod';
import { TaskStatus } from '../enums/TaskStatus';
import { defineRecord } from './defineRecord';
import { field, type InputFieldsOf, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';
import { isTaskAlertRecord, TaskAlertRecord } from './TaskAlertRecord';

type AlertSource = ConstructorParameters<typeof TaskAlertRecord>[0];

function toAlert(source: AlertSource): TaskAlertRecord | null {
  if (source == null) return null;
  return isTaskAlertRecord(source) ? source : new TaskAlertRecord(source);
}

function toLabels(ids: readonly string[] | null | undefined): readonly string[] {
  return ids && ids.length > 1 ? [...new Set(ids)] : [...(ids ?? [])];
}

const fields = {
  id: field(NOT_INITIALIZED_ID),
  alert: synced<TaskAlertRecord | null, AlertSource>(null, toAlert),
  appleReminderId: field<string | null>(null),
  categoryId: synced(NOT_INITIALIZED_ID),
  chatConversationId: synced<string | null>(null),
  creationDate: field<number | null>(null),
  /** 1 if the task is done or deleted and is therefore hidden from all screens. */
  deleted: field(0),
  dirty: field(0),
  /** Null and 0 both mean no date. */
  dueDate: synced<number | null>(null),
  /** Label IDs, without duplicates. */
  labels: synced<readonly string[], readonly string[] | null>([], toLabels),
  lastUpdateDate: field<number | undefined>(undefined),
  note: synced(''),
  parentGlobalTaskId: field<string | null>(null),
  position: synced<string | null>(null),
  priority: synced(TaskPriority.NORMAL),
  repeatingMethod: field(TaskRepeatingMethod.TASK_REPEAT_OFF),
  status: synced(TaskStatus.UNCHECKED),
  title: synced(''),
  // This client doesn't use the following fields but preserves them for other clients.
  evernoteNotes: field<unknown>(undefined),
  globalTaskId: field<unknown>(undefined),
  latitude: field<unknown>(undefined),
  longitude: field<unknown>(undefined),
  participants: field<unknown>(undefined),
  subTasks: field<unknown>(undefined),
};

type InputFields = InputFieldsOf<typeof fields>;

/**
 * A task, or a sub-task if `parentGlobalTaskId` is set. Enum fields may hold values unknown to this client.
 */
export class TaskRecord extends defineRecord('TaskRecord', fields) {
  override set<Name extends keyof InputFields>(name: Name, value: InputFields[Name]): this {
    if (name === 'dueDate' && Number.isNaN(value)) logError('dueDate is NaN', 'TaskRecord#set()');
    return super.set(name, value);
  }
}

export function isTaskRecord(value: unknown): value is TaskRecord {
  return value instanceof TaskRecord;
}
