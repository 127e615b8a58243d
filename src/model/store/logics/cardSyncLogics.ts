/*
 * Defines how cards and their checklists, checklist items and attachments are synced. In all four
 * kinds `status` is merged as a field with its own counter and also decides whether the record
 * leaves the store.
 */
import { CardAttachmentStatus } from '../../enums/CardAttachmentStatus';
import { CardCheckListItemStatus } from '../../enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../enums/CardCheckListStatus';
import { CardStatus } from '../../enums/CardStatus';
import { createField, createSyncLogic } from './createSyncLogic';

/**
 * `pendingInitialSync` is a client field, so it is left out of requests.
 */
export const CardSyncLogic = createSyncLogic({
  name: 'card',
  fields: [
    createField('position'),
    createField('name'),
    createField('note'),
    createField('status'),
    createField('tags'),
    createField('sectionId'),
    createField('startDate'),
    createField('dueDate'),
    createField('userReminders'),
    createField('recurrence'),
    createField('isChecked'),
    createField('owners'),
  ],
  clientFields: ['pendingInitialSync'],
  // Cards have two final states, and either one removes the card.
  isRemoved: (card) => card.status === CardStatus.ARCHIVED || card.status === CardStatus.DELETED,
  // Fields missing from the item become null instead of undefined, while `??` lets a count of 0 or
  // a false flag through. `pendingInitialSync` is cleared even if the item or the local card has
  // it set, since a received card is known to the service.
  incoming: (item) => ({
    userReminders: item.userReminders ?? null,
    hasUnreadActivity: item.hasUnreadActivity ?? null,
    unreadChatMentionCount: item.unreadChatMentionCount ?? null,
    pendingInitialSync: null,
  }),
});

export const CardChecklistSyncLogic = createSyncLogic({
  name: 'cardChecklist',
  fields: [
    createField('position'),
    createField('name'),
    createField('status'),
    createField('hideCheckedItems'),
    createField('isCollapsed'),
  ],
  isRemoved: (checklist) => checklist.status === CardCheckListStatus.DELETED,
});

/**
 * `checklistId` is merged like the other fields, so a move to another checklist is tracked as an
 * edit of its own.
 */
export const CardChecklistItemSyncLogic = createSyncLogic({
  name: 'checklistItem',
  fields: [
    createField('checklistId'),
    createField('position'),
    createField('name'),
    createField('status'),
    createField('dueDate'),
    createField('owners'),
  ],
  isRemoved: (item) => item.status === CardCheckListItemStatus.DELETED,
});

export const CardAttachmentSyncLogic = createSyncLogic({
  name: 'cardAttachment',
  fields: [createField('status'), createField('embedUrl')],
  isRemoved: (attachment) => attachment.status === CardAttachmentStatus.DELETED,
});
