/*
 * Defines, for each index, which records are listed and under which parent ID. `getRelationshipId`
 * picks the parent and `hasRelationship` decides whether the record is listed in its present
 * state, so a change of status alone can add or remove it. One kind can feed several indexes:
 * tasks feed three and custom field values two. The table at the end gives each definition the
 * name of its index.
 */
import { BoardStatus } from '../enums/BoardStatus';
import { CardAttachmentStatus } from '../enums/CardAttachmentStatus';
import { CardCheckListItemStatus } from '../enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../enums/CardCheckListStatus';
import { CardStatus } from '../enums/CardStatus';
import { CustomFieldStatus } from '../enums/CustomFieldStatus';
import { GroceryCardStatus } from '../enums/GroceryCardStatus';
import { SectionStatus } from '../enums/SectionStatus';
import { TaskStatus } from '../enums/TaskStatus';
import { TeamsTagStatus } from '../enums/TeamsTagStatus';
import { createRelationships } from './SyncStoreRelationshipMapper';

export const SyncStoreRelationshipTaskToCategoryId = createRelationships({
  model: 'task',
  getRelationshipId: (task) => task.categoryId,
  // Sub-tasks are left out even if they have a category, since they are listed under their parent
  // task instead.
  hasRelationship: (task) => task.status === TaskStatus.UNCHECKED && task.parentGlobalTaskId == null,
});

export const SyncStoreRelationshipTasksAttachmentsIds = createRelationships({
  model: 'attachment',
  getRelationshipId: (attachment) => attachment.globalTaskId,
  // Attachments of tasks carry a `deleted` flag, while those of cards are filtered by status.
  hasRelationship: (attachment) => !attachment.deleted,
});

export const SyncStoreRelationshipTasksUncheckedSubTasksId = createRelationships({
  model: 'task',
  getRelationshipId: (task) => task.parentGlobalTaskId,
  // Without the null check, unchecked top-level tasks would be grouped together under a null
  // parent.
  hasRelationship: (task) => task.parentGlobalTaskId !== null && task.status === TaskStatus.UNCHECKED,
});

/**
 * Complements the unchecked index: checking a sub-task moves its ID from one to the other. A
 * sub-task with another status, such as `DONE`, is in neither.
 */
export const SyncStoreRelationshipTasksCheckedSubTasksId = createRelationships({
  model: 'task',
  getRelationshipId: (task) => task.parentGlobalTaskId,
  hasRelationship: (task) => task.parentGlobalTaskId !== null && task.status === TaskStatus.CHECKED,
});

export const SyncStoreRelationshipCardToSectionId = createRelationships({
  model: 'card',
  getRelationshipId: (card) => card.sectionId,
  // An archived card leaves the index even though its `sectionId` is unchanged.
  hasRelationship: (card) => card.status === CardStatus.ACTIVE,
});

export const SyncStoreRelationshipCardAttachmentsIds = createRelationships({
  model: 'cardAttachment',
  getRelationshipId: (attachment) => attachment.cardId,
  hasRelationship: (attachment) => attachment.status === CardAttachmentStatus.ACTIVE,
});

export const SyncStoreRelationshipCardChecklistIds = createRelationships({
  model: 'cardChecklist',
  getRelationshipId: (checklist) => checklist.cardId,
  hasRelationship: (checklist) => checklist.status === CardCheckListStatus.ACTIVE,
});

/**
 * The key is the checklist's ID, although the index is named `cardsChecklistItemIds`.
 */
export const SyncStoreRelationshipCardChecklistItemIds = createRelationships({
  model: 'checklistItem',
  getRelationshipId: (item) => item.checklistId,
  // Only deleted items are excluded, so an item with any other status stays listed.
  hasRelationship: (item) => item.status !== CardCheckListItemStatus.DELETED,
});

export const SyncStoreRelationshipTagToBoardId = createRelationships({
  model: 'tag',
  getRelationshipId: (tag) => tag.boardId,
  hasRelationship: (tag) => tag.status === TeamsTagStatus.ACTIVE,
});

export const SyncStoreRelationshipCustomFieldToBoardId = createRelationships({
  model: 'customField',
  getRelationshipId: (field) => field.boardId,
  hasRelationship: (field) => field.status !== CustomFieldStatus.DELETED,
});

/**
 * The key is the custom field's ID and not a board's, although the index is named
 * `boardsCustomFieldValuesIds`.
 */
export const SyncStoreRelationshipCustomFieldValueToCustomFieldId = createRelationships({
  model: 'customFieldValue',
  getRelationshipId: (value) => value.customFieldId,
  // No state hides a value, so it leaves its set only when it is removed or its `customFieldId`
  // changes.
  hasRelationship: () => true,
});

/**
 * Indexes the same records a second time, by card, so that a card's values can be found without
 * going through the fields.
 */
const SyncStoreRelationshipCustomFieldValueToCardId = createRelationships({
  model: 'customFieldValue',
  getRelationshipId: (value) => value.cardId,
  hasRelationship: () => true,
});

export const SyncStoreRelationshipSectionToBoardId = createRelationships({
  model: 'section',
  getRelationshipId: (section) => section.boardId,
  // Unlisting a section doesn't unlist its cards, whose index depends only on their own status and
  // `sectionId`.
  hasRelationship: (section) => section.status === SectionStatus.ACTIVE,
});

export const SyncStoreRelationshipBoardToSpaceId = createRelationships({
  model: 'board',
  getRelationshipId: (board) => board.spaceId,
  hasRelationship: (board) => board.status === BoardStatus.ACTIVE,
});

/**
 * Active and checked cards share one set, unlike sub-tasks, which have an index for each of the
 * two states.
 */
export const SyncStoreRelationshipGroceryCardToSectionId = createRelationships({
  model: 'groceryCard',
  getRelationshipId: (card) => card.grocerySectionId,
  hasRelationship: (card) =>
    card.status === GroceryCardStatus.Active || card.status === GroceryCardStatus.Checked,
});

export const SyncStoreRelationshipGrocerySectionToBoardId = createRelationships({
  model: 'grocerySection',
  getRelationshipId: (section) => section.groceryBoardId,
  // Sections of grocery boards are listed whatever their state, unlike those of ordinary boards.
  hasRelationship: () => true,
});

export const SyncStoreRelationshipGroceryBoardToSpaceId = createRelationships({
  model: 'groceryBoard',
  getRelationshipId: (board) => board.spaceId,
  // Grocery boards use the same status enum as ordinary boards but have an index of their own.
  hasRelationship: (board) => board.status === BoardStatus.ACTIVE,
});

/** The definitions of the store's indexes. The My Day index behaves differently and lives in `SyncStore`. */
export const SYNC_STORE_RELATIONSHIPS = {
  categoriesUncheckedTaskIds: SyncStoreRelationshipTaskToCategoryId,
  tasksAttachmentsIds: SyncStoreRelationshipTasksAttachmentsIds,
  tasksUncheckedSubTasksIds: SyncStoreRelationshipTasksUncheckedSubTasksId,
  tasksCheckedSubTasksIds: SyncStoreRelationshipTasksCheckedSubTasksId,
  sectionsCardIds: SyncStoreRelationshipCardToSectionId,
  cardsAttachmentIds: SyncStoreRelationshipCardAttachmentsIds,
  cardsChecklistIds: SyncStoreRelationshipCardChecklistIds,
  cardsChecklistItemIds: SyncStoreRelationshipCardChecklistItemIds,
  boardsTeamsTagIds: SyncStoreRelationshipTagToBoardId,
  boardsCustomFieldsIds: SyncStoreRelationshipCustomFieldToBoardId,
  boardsCustomFieldValuesIds: SyncStoreRelationshipCustomFieldValueToCustomFieldId,
  cardsCustomFieldValueIds: SyncStoreRelationshipCustomFieldValueToCardId,
  boardsSectionIds: SyncStoreRelationshipSectionToBoardId,
  spacesBoardIds: SyncStoreRelationshipBoardToSpaceId,
  grocerySectionsCardIds: SyncStoreRelationshipGroceryCardToSectionId,
  groceryBoardsSectionIds: SyncStoreRelationshipGrocerySectionToBoardId,
  spacesGroceryBoardIds: SyncStoreRelationshipGroceryBoardToSpaceId,
};

/**
 * Derived from the table's keys, so a new entry there extends this union too.
 */
export type SyncStoreRelationshipName = keyof typeof SYNC_STORE_RELATIONSHIPS;
