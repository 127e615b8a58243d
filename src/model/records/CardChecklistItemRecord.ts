import { CardCheckListItemStatus } from '../enums/CardCheckListItemStatus';
import { defineRecord } from './defineRecord';
import { field, synced } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

export class CardChecklistItemRecord extends defineRecord(
  'CardChecklistItemRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    checklistId: synced(NOT_INITIALIZED_ID),
    creationDate: field(0),
    dirty: field(0),
    lastUpdateDate: field<number | undefined>(undefined),
    name: synced(''),
    position: synced<string | null>(null),
    status: synced(CardCheckListItemStatus.ACTIVE),
    /** Uses the same format as a card's dates; see `cardDueDate.ts`. */
    dueDate: synced<string | null>(null),
    /** The public user IDs of the assignees. */
    owners: synced<readonly string[] | null>(null),
  },
  { required: ['id'] },
) {}
