import { CustomViewStatus } from '../enums/CustomViewStatus';
import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A report across the boards of one workspace. */
export class CustomViewRecord extends defineRecord(
  'CustomViewRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    spaceId: field(NOT_INITIALIZED_ID),
    name: synced(''),
    creationDate: field(0),
    status: timed(CustomViewStatus.ACTIVE),
    position: timed<string | null>(null),
    /** The view's definition. It is always replaced as a whole, never merged. */
    metadata: synced<Readonly<Record<string, unknown>> | null>(null),
    lastUpdateDate: field<number | undefined>(undefined),
    dirty: field(0),
  },
  { required: ['id'] },
) {}
