import { CardCheckListStatus } from '../enums/CardCheckListStatus';
import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

export class CardChecklistRecord extends defineRecord(
  'CardChecklistRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    cardId: timed(NOT_INITIALIZED_ID),
    creationDate: field(0),
    dirty: field(0),
    lastUpdateDate: field<number | undefined>(undefined),
    name: synced(''),
    position: synced<string | null>(null),
    status: synced(CardCheckListStatus.ACTIVE),
    /** 0 or 1. */
    hideCheckedItems: synced(0),
    /** 0 or 1. */
    isCollapsed: synced(0),
  },
  { required: ['id'] },
) {}
