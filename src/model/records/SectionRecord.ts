import { SectionStatus } from '../enums/SectionStatus';
import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

export class SectionRecord extends defineRecord(
  'SectionRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    boardId: field(NOT_INITIALIZED_ID),
    creationDate: field(0),
    dirty: field(0),
    lastUpdateDate: field<number | undefined>(undefined),
    name: synced(''),
    position: synced<string | null>(null),
    status: timed(SectionStatus.ACTIVE),
  },
  { required: ['id'] },
) {}
