import { TeamsTagStatus } from '../enums/TeamsTagStatus';
import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A tag for the cards of one board. */
export class TeamsTagRecord extends defineRecord(
  'TeamsTagRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    dirty: field(0),
    boardId: synced(NOT_INITIALIZED_ID),
    status: synced(TeamsTagStatus.ACTIVE),
    lastUpdateDate: field<number | undefined>(undefined),
    name: synced(''),
    color: synced(''),
    creationDate: field(0),
    position: synced<string | null>(null),
  },
  { required: ['id'] },
) {}
