import { MyDayEntryStatus } from '../enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../enums/MyDayReferencedObjectType';
import type { CardRecord } from './CardRecord';
import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';
import type { TaskRecord } from './TaskRecord';

/** An item of an outside service, as the service keeps it. */
export interface MyDayObjectInfo {
  readonly provider: string;
  readonly externalId: string;
  readonly objectUrl: string;
  readonly name: string;
  readonly note: string;
  readonly [name: string]: unknown;
}

/** What the user has planned for the day: a task, a card or an item of an outside service. */
export class MyDayEntryRecord extends defineRecord(
  'MyDayEntryRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    creationDate: field(0),
    /** When the entry was put into My Day. */
    date: field(0),
    dirty: field(0),
    lastUpdateDate: field<number | undefined>(undefined),
    position: synced<string | null>(null),
    publicUserId: field(NOT_INITIALIZED_ID),
    referencedObjectId: field(NOT_INITIALIZED_ID),
    referencedObjectType: field(MyDayReferencedObjectType.VELMO_TASK),
    /** Attached by the screens, for display. */
    referencedObject: field<TaskRecord | CardRecord | MyDayObjectInfo | undefined>(undefined),
    /** Only for items of outside services; always replaced as a whole. */
    objectInfo: synced<MyDayObjectInfo | null | undefined>(undefined),
    status: synced(MyDayEntryStatus.UNCHECKED),
    visibilityStatus: synced(MyDayEntryVisibilityStatus.DEFAULT),
  },
  { required: ['id'] },
) {
  /** Only on the plain copy that a list shows for a moment after the entry was ticked. */
  declare readonly isGhost?: boolean;
}
