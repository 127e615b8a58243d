import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A task list of the user. */
export class CategoryRecord extends defineRecord(
  'CategoryRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    /** Carried unchanged for other clients, as `isSyncedWithAlexa` is. */
    activeGroupMethod: timed<unknown>(null),
    dirty: field(0),
    /** Tasks without a list, or whose list is gone, go here. */
    isDefault: synced(false),
    /** 0 or 1. */
    isDeleted: timed(0),
    isGroceryList: timed(false),
    isSyncedWithAlexa: timed<unknown>(null),
    lastUpdateDate: field<number | undefined>(undefined),
    name: timed(''),
    position: timed<string | null>(null),
  },
  { required: ['id'] },
) {}
