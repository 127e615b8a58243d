import { CustomFieldStatus } from '../enums/CustomFieldStatus';
import { CustomFieldType } from '../enums/CustomFieldType';
import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A field that a board adds to its cards. */
export class CustomFieldRecord extends defineRecord(
  'CustomFieldRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    dirty: field(0),
    boardId: field(NOT_INITIALIZED_ID),
    status: field(CustomFieldStatus.ACTIVE),
    type: field(CustomFieldType.Text),
    lastUpdateDate: field<number | undefined>(undefined),
    name: synced(''),
    /** Type-specific settings, such as the options of a dropdown. */
    properties: timed<Readonly<Record<string, unknown>> | null>(null),
    creationDate: field(0),
    position: field<string | null>(null),
  },
  { required: ['id'] },
) {}
