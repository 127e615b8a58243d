import { defineRecord } from './defineRecord';
import { field } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** The value of one custom field on one card. */
export class CustomFieldValueRecord extends defineRecord(
  'CustomFieldValueRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    dirty: field(0),
    cardId: field(NOT_INITIALIZED_ID),
    customFieldId: field(NOT_INITIALIZED_ID),
    /** The shape depends on the type of the custom field. */
    value: field<unknown>(null),
    valueSyncCounter: field(0),
    lastUpdateDate: field(0),
    userInfoLastUpdateDate: field(0),
  },
  { required: ['id'] },
) {}
