import { CardStatus } from '../enums/CardStatus';
import type { CardRecurrence } from './CardRecurrence';
import type { CardReminder } from './CardReminder';
import { defineRecord } from './defineRecord';
import { field, synced, timed } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A card on a board. Its dates are strings; parse and format them only with `cardDueDate.ts`. */
export class CardRecord extends defineRecord(
  'CardRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    dirty: field(0),
    /** True for a locally created card until the service's copy replaces it. */
    pendingInitialSync: field<boolean | null>(null),
    dueDate: synced<string | null>(null),
    startDate: synced<string | null>(null),
    userReminders: synced<readonly CardReminder[] | null>([]),
    hasUnreadActivity: field<boolean | null>(false),
    unreadChatMentionCount: field<number | null>(0),
    userInfoLastUpdateDate: field<number | null>(null),
    sectionId: synced(NOT_INITIALIZED_ID),
    status: synced(CardStatus.ACTIVE),
    /** Tag IDs. */
    tags: synced<readonly string[]>([]),
    position: synced<string | null>(null),
    note: synced(''),
    lastUpdateDate: field<number | undefined>(undefined),
    name: synced(''),
    description: timed(''),
    creationDate: field(0),
    /** The public user IDs of the assignees. */
    owners: synced<readonly string[]>([]),
    recurrence: synced<CardRecurrence | null>(null),
    isChecked: synced(false),
  },
  { required: ['id'] },
) {}

export function isCardRecord(value: unknown): value is CardRecord {
  return value instanceof CardRecord;
}
