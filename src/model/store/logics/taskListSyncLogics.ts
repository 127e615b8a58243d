/*
 * Defines how attachments, categories, labels and tasks are synced, including the translation
 * between the service's deletion flags or statuses and the stored ones. Incoming overrides run
 * after the record is built, and the removal rules then test the converted values.
 */
import { TaskStatus } from '../../enums/TaskStatus';
import { createField, createSyncLogic } from './createSyncLogic';
import { toRepeatingMethond, toTaskPriority, toTaskStatus } from './wireEnums';

/**
 * Whether a task with this status stays in the lists. The service may send statuses unknown to this client.
 */
export function isOpenTaskStatus(status: unknown): boolean {
  // Unknown statuses count as closed: "DONE" gives false, so such a task gets `deleted: 1`.
  return status === TaskStatus.UNCHECKED || status === TaskStatus.CHECKED;
}

export const AttachmentSyncLogic = createSyncLogic({
  name: 'attachment',
  // Relies on `incoming` having turned the service's boolean into 1 or 0, as `true` would not
  // match.
  isRemoved: (attachment) => attachment.deleted === 1,
  incoming: (item) => ({ deleted: item.deleted ? 1 : 0 }),
  outgoing: (attachment) => ({ deleted: Boolean(attachment.deleted) }),
});

/**
 * `isDefault` is the one field here with a sync counter. The others have just an update time, so
 * no local edit of them is tracked by a counter.
 */
export const CategorySyncLogic = createSyncLogic({
  name: 'category',
  fields: [
    createField('isDefault'),
    { field: 'activeGroupMethod', updateTime: 'activeGroupMethodUpdateTime' },
    { field: 'isDeleted', updateTime: 'isDeletedUpdateTime' },
    { field: 'isGroceryList', updateTime: 'isGroceryListUpdateTime' },
    { field: 'isSyncedWithAlexa', updateTime: 'isSyncedWithAlexaUpdateTime' },
    { field: 'name', updateTime: 'nameUpdateTime' },
    { field: 'position', updateTime: 'positionUpdateTime' },
  ],
  isRemoved: (category) => category.isDeleted === 1,
  // A missing flag also becomes 0.
  incoming: (item) => ({ isDeleted: item.isDeleted ? 1 : 0 }),
  // Older versions of the service read `default` instead of `isDefault`.
  outgoing: (category) => ({ default: category.isDefault, isDeleted: Boolean(category.isDeleted) }),
});

export const LabelSyncLogic = createSyncLogic({
  name: 'label',
  // Labels keep the boolean as received, so this compares with true and not with 1.
  isRemoved: (label) => label.isDeleted === true,
});

export const TaskSyncLogic = createSyncLogic({
  name: 'task',
  fields: [
    createField('alert'),
    createField('categoryId'),
    createField('chatConversationId'),
    createField('dueDate'),
    createField('labels'),
    createField('note'),
    createField('position'),
    createField('priority'),
    createField('status'),
    createField('title'),
  ],
  clientFields: ['deleted'],
  isRemoved: (task) => !isOpenTaskStatus(task.status),
  // `deleted` is derived from the raw status and ignores any such field in the item. It is a
  // client field, so it never goes back to the service.
  incoming: (item, _local, task) => ({
    deleted: isOpenTaskStatus(item.status) ? 0 : 1,
    priority: toTaskPriority(task.priority),
    repeatingMethod: toRepeatingMethond(task.repeatingMethod),
    status: toTaskStatus(task.status),
  }),
  // The values are strings because a sync configuration holds only strings. Other requests send no
  // options for tasks.
  getSyncConfiguration: ({ isFirstSync, isRecoverySync }) =>
    isFirstSync || isRecoverySync ? { includeDone: 'false', includeDeleted: 'false' } : undefined,
});
