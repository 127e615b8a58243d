import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A task list of the user. */
export class CategoryRecord extends defineRecord(
  'CategoryRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    /** Not used by this client but preserved for other clients. The same applies to `isSyncedWithAlexa`. */
    activeGroupMethod: timed<unknown>(null),
    dirty: field(0),
    /** The default list receives tasks that have no list or whose list was deleted. */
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
