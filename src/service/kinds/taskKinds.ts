/*
 * Defines the records of a user's own lists: categories, labels, tasks, their attachments and the
 * entries of My Day. All have the scope of the user who creates them. Their removal rules differ
 * from kind to kind: some use a boolean field, tasks a status in words and My Day entries their
 * visibility.
 */
import { z } from 'zod';
import { MyDayEntryStatus, MyDayObjectType, MyDayVisibility } from './enums';
import {
  anything,
  creationDate,
  defineKind,
  fixed,
  flag,
  id,
  keyOf,
  plain,
  plainObject,
  position,
  serviceOwned,
  time,
  timed,
  timedSet,
  typed,
} from './RecordKind';
import { name, tagName, text, title } from './texts';

/**
 * The statuses with which a task is still shown. A checked task stays in its list until it becomes
 * `DONE`.
 */
const OPEN_STATUSES: readonly unknown[] = ['UNCHECKED', 'CHECKED'];

export const categoryKind = defineKind(
  'category',
  {
    activeGroupMethod: timed(anything, null),
    isDefault: timed(flag, false),
    isDeleted: timed(flag, false),
    isGroceryList: timed(flag, false),
    isSyncedWithAlexa: timed(flag.nullable(), null),
    name: typed(timed(name, '')),
    position: timed(position, null),
  },
  {
    owner: 'user',
    removal: { field: 'isDeleted', isRemoved: (value) => value === true, removedValue: true },
  },
);

export const labelKind = defineKind(
  'label',
  {
    // Clients reject the whole sync response if one label has a colour in any other format.
    color: plain(
      z
        .string()
        .regex(/^#([\da-f]{3}|[\da-f]{6})$/i)
        .nullable(),
      null,
    ),
    isDeleted: plain(flag, false),
    isPredefined: plain(flag, false),
    name: typed(plain(tagName, '')),
  },
  {
    owner: 'user',
    removal: { field: 'isDeleted', isRemoved: (value) => value === true, removedValue: true },
  },
);

export const taskKind = defineKind(
  'task',
  {
    alert: timed(plainObject.nullable(), null),
    appleReminderId: plain(text.nullable(), null),
    categoryId: timed(id, null),
    chatConversationId: timed(text.nullable(), null),
    creationDate,
    dueDate: timed(time.nullable(), null),
    labels: timedSet(z.array(id), []),
    note: typed(timed(text, '')),
    parentGlobalTaskId: plain(id.nullable(), null),
    position: timed(position, null),
    priority: timed(z.enum(['Dummy', 'Low', 'Normal', 'High']), 'Normal'),
    repeatingMethod: plain(
      z.enum([
        'TASK_REPEAT_OFF',
        'TASK_REPEAT_DAY',
        'TASK_REPEAT_WEEK',
        'TASK_REPEAT_MONTH',
        'TASK_REPEAT_YEAR',
      ]),
      'TASK_REPEAT_OFF',
    ),
    status: timed(z.enum(['UNCHECKED', 'CHECKED', 'DONE', 'DELETED']), 'UNCHECKED'),
    title: typed(timed(title, '')),
    // Older clients still use the following fields.
    evernoteNotes: plain(anything, undefined),
    globalTaskId: plain(anything, undefined),
    latitude: plain(anything, undefined),
    longitude: plain(anything, undefined),
    participants: plain(anything, undefined),
    subTasks: plain(anything, undefined),
  },
  {
    removal: {
      field: 'status',
      // Tests for the open statuses rather than the closed ones, so `DONE`, `DELETED` and also a
      // missing status count as removed.
      isRemoved: (value) => !OPEN_STATUSES.includes(value),
      removedValue: 'DELETED',
      archivedValue: 'DONE',
    },
    owner: 'user',
    // Only a subtask needs another record to exist. A main task can be stored without its
    // category, so the category isn't listed here.
    belongsTo: (task) => (task.parentGlobalTaskId ? [keyOf('task', task.parentGlobalTaskId)] : []),
    // Must be given explicitly, because the default takes the parent from `belongsTo`, which is
    // empty for a main task. With it, a main task is hidden while its category is removed, and a
    // subtask follows its parent task instead of its own `categoryId`.
    parentOf: (task) =>
      task.parentGlobalTaskId ? keyOf('task', task.parentGlobalTaskId) : keyOf('category', task.categoryId),
  },
);

/**
 * The uploader's ID and name are written only by the service, so a push can't attribute a file to
 * someone else. The task is fixed on creation.
 */
export const attachmentKind = defineKind(
  'attachment',
  {
    creationDate,
    deleted: plain(flag, false),
    displayName: typed(plain(text, '')),
    duration: plain(z.number().nullable(), null),
    fileSize: plain(z.number().nullable(), null),
    globalTaskId: fixed(id, null),
    lat: plain(z.number().nullable(), null),
    lng: plain(z.number().nullable(), null),
    mimeType: plain(text.nullable(), null),
    uploaderId: serviceOwned(null),
    uploaderName: serviceOwned(null),
    url: plain(text, ''),
  },
  {
    removal: { field: 'deleted', isRemoved: (value) => value === true, removedValue: true },
    owner: 'user',
    belongsTo: (attachment) => [keyOf('task', attachment.globalTaskId)],
  },
);

/**
 * `EXTERNAL` has no entry because such an object isn't a record of the service.
 */
const OBJECT_KINDS: Readonly<Record<number, 'task' | 'card'>> = {
  [MyDayObjectType.TASK]: 'task',
  [MyDayObjectType.CARD]: 'card',
};

/**
 * `status` only tells whether the entry is checked; `visibilityStatus` decides whether it is
 * removed. `DEFAULT` and `PINNED` entries stay, both dismissed values hide the entry, and the
 * service itself writes `DISMISSED`.
 */
export const myDayEntryKind = defineKind(
  'myDayEntry',
  {
    creationDate,
    date: plain(time, 0),
    objectInfo: timed(plainObject.nullable(), undefined),
    position: timed(position, null),
    publicUserId: serviceOwned(null),
    referencedObjectId: plain(text, null),
    referencedObjectType: plain(z.enum(MyDayObjectType), MyDayObjectType.TASK),
    status: timed(z.enum(MyDayEntryStatus), MyDayEntryStatus.UNCHECKED),
    visibilityStatus: timed(z.enum(MyDayVisibility), MyDayVisibility.DEFAULT),
  },
  {
    removal: {
      field: 'visibilityStatus',
      isRemoved: (value) => value === MyDayVisibility.DISMISSED || value === MyDayVisibility.AUTO_DISMISSED,
      removedValue: MyDayVisibility.DISMISSED,
    },
    owner: 'user',
    // The kind depends on the entry: type 1 with the ID `paint` gives `card/paint`, so the entry
    // is hidden while that card is removed. An external object gives no key, so its entry needs no
    // other record and has no parent.
    belongsTo: ({ referencedObjectType, referencedObjectId }) => {
      const kind = OBJECT_KINDS[referencedObjectType as number];
      return kind ? [keyOf(kind, referencedObjectId)] : [];
    },
  },
);
