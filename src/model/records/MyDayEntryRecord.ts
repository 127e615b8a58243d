import { MyDayEntryStatus } from '../enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../enums/MyDayReferencedObjectType';
import type { CardRecord } from './CardRecord';
import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';
import type { TaskRecord } from './TaskRecord';

/** An item from a third-party service, as stored by the Velmo service. */
export interface MyDayObjectInfo {
  readonly provider: string;
  readonly externalId: string;
  readonly objectUrl: string;
  readonly name: string;
  readonly note: string;
  readonly [name: string]: unknown;
}

/** An entry in My Day. It refers to a task, a card or an item from a third-party service. */
export class MyDayEntryRecord extends defineRecord(
  'MyDayEntryRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    creationDate: field(0),
    /** When the entry was added to My Day. */
    date: field(0),
    dirty: field(0),
    lastUpdateDate: field<number | undefined>(undefined),
    position: synced<string | null>(null),
    publicUserId: field(NOT_INITIALIZED_ID),
    referencedObjectId: field(NOT_INITIALIZED_ID),
    referencedObjectType: field(MyDayReferencedObjectType.VELMO_TASK),
    /** Filled in by the screens for display. Not sent to the service. */
    referencedObject: field<TaskRecord | CardRecord | MyDayObjectInfo | undefined>(undefined),
    /** Only set for third-party items. It is always replaced as a whole, never merged. */
    objectInfo: synced<MyDayObjectInfo | null | undefined>(undefined),
    status: synced(MyDayEntryStatus.UNCHECKED),
    visibilityStatus: synced(MyDayEntryVisibilityStatus.DEFAULT),
  },
  { required: ['id'] },
) {
  /** Only set on the temporary copy that a list shows briefly after the entry is checked. */
  declare readonly isGhost?: boolean;
}
