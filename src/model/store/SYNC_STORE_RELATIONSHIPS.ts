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
import type { StoreKind, StoreRecords } from './StoreRecords';

/** Lists children under their parent. */
export interface SyncStoreRelationship<K extends StoreKind = StoreKind> {
  readonly childKind: K;
  /** Without a value the child is not listed; null is a parent like any other. */
  getParentId(child: StoreRecords[K]): string | null | undefined;
  isListed(child: StoreRecords[K]): boolean;
  /** Changed sets are replaced, so that readers can compare them by identity. */
  readonly isCopyOnWrite: boolean;
}

function inPlace<K extends StoreKind>(
  childKind: K,
  getParentId: SyncStoreRelationship<K>['getParentId'],
  isListed: SyncStoreRelationship<K>['isListed'],
): SyncStoreRelationship<K> {
  return { childKind, getParentId, isListed, isCopyOnWrite: false };
}

function copyOnWrite<K extends StoreKind>(
  childKind: K,
  getParentId: SyncStoreRelationship<K>['getParentId'],
  isListed: SyncStoreRelationship<K>['isListed'],
): SyncStoreRelationship<K> {
  return { childKind, getParentId, isListed, isCopyOnWrite: true };
}

/** One for each index of the store, except that of My Day, which has rules of its own. */
export const SYNC_STORE_RELATIONSHIPS = {
  categoriesUncheckedTaskIds: inPlace(
    'task',
    (task) => task.categoryId,
    (task) => task.status === TaskStatus.UNCHECKED && task.parentGlobalTaskId == null,
  ),
  tasksAttachmentsIds: copyOnWrite(
    'attachment',
    (attachment) => attachment.globalTaskId,
    (attachment) => !attachment.deleted,
  ),
  tasksUncheckedSubTasksIds: copyOnWrite(
    'task',
    (task) => task.parentGlobalTaskId,
    (task) => task.parentGlobalTaskId !== null && task.status === TaskStatus.UNCHECKED,
  ),
  tasksCheckedSubTasksIds: copyOnWrite(
    'task',
    (task) => task.parentGlobalTaskId,
    (task) => task.parentGlobalTaskId !== null && task.status === TaskStatus.CHECKED,
  ),
  sectionsCardIds: inPlace(
    'card',
    (card) => card.sectionId,
    (card) => card.status === CardStatus.ACTIVE,
  ),
  cardsAttachmentIds: inPlace(
    'cardAttachment',
    (attachment) => attachment.cardId,
    (attachment) => attachment.status === CardAttachmentStatus.ACTIVE,
  ),
  cardsChecklistIds: inPlace(
    'cardChecklist',
    (checklist) => checklist.cardId,
    (checklist) => checklist.status === CardCheckListStatus.ACTIVE,
  ),
  cardsChecklistItemIds: inPlace(
    'checklistItem',
    (item) => item.checklistId,
    (item) => item.status !== CardCheckListItemStatus.DELETED,
  ),
  boardsTeamsTagIds: inPlace(
    'tag',
    (tag) => tag.boardId,
    (tag) => tag.status === TeamsTagStatus.ACTIVE,
  ),
  boardsCustomFieldsIds: inPlace(
    'customField',
    (field) => field.boardId,
    (field) => field.status !== CustomFieldStatus.DELETED,
  ),
  boardsCustomFieldValuesIds: inPlace(
    'customFieldValue',
    (value) => value.customFieldId,
    () => true,
  ),
  boardsSectionIds: inPlace(
    'section',
    (section) => section.boardId,
    (section) => section.status === SectionStatus.ACTIVE,
  ),
  spacesBoardIds: inPlace(
    'board',
    (board) => board.spaceId,
    (board) => board.status === BoardStatus.ACTIVE,
  ),
  grocerySectionsCardIds: inPlace(
    'groceryCard',
    (card) => card.grocerySectionId,
    (card) => card.status === GroceryCardStatus.Active || card.status === GroceryCardStatus.Checked,
  ),
  groceryBoardsSectionIds: inPlace(
    'grocerySection',
    (section) => section.groceryBoardId,
    () => true,
  ),
  spacesGroceryBoardIds: inPlace(
    'groceryBoard',
    (board) => board.spaceId,
    (board) => board.status === BoardStatus.ACTIVE,
  ),
};

export type SyncStoreRelationshipName = keyof typeof SYNC_STORE_RELATIONSHIPS;
