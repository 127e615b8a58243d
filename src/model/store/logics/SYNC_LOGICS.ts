/*
 * Collects the sync logic of every record kind into one table, and derives a list from it for code
 * that handles all kinds in turn. The mapped type ties each key to a logic with the same `name`,
 * so a new store kind doesn't compile until it has an entry here.
 */
import type { StoreKind } from '../StoreRecords';
import {
  BoardSyncLogic,
  CustomFieldSyncLogic,
  CustomFieldValueSyncLogic,
  CustomViewSyncLogic,
  SectionSyncLogic,
  SpaceSyncLogic,
  TeamsTagSyncLogic,
} from './boardSyncLogics';
import {
  CardAttachmentSyncLogic,
  CardChecklistItemSyncLogic,
  CardChecklistSyncLogic,
  CardSyncLogic,
} from './cardSyncLogics';
import { GroceryBoardSyncLogic, GroceryCardSyncLogic, GrocerySectionSyncLogic } from './grocerySyncLogics';
import type { SyncLogic } from './SyncLogic';
import { AttachmentSyncLogic, CategorySyncLogic, LabelSyncLogic, TaskSyncLogic } from './taskListSyncLogics';
import { MyDayEntrySyncLogic, UserSyncLogic } from './userSyncLogics';

/** The order of the keys is the order of the kinds in a sync request. */
export const SYNC_LOGICS_BY_KIND: { readonly [K in StoreKind]: SyncLogic<K> } = {
  attachment: AttachmentSyncLogic,
  category: CategorySyncLogic,
  label: LabelSyncLogic,
  task: TaskSyncLogic,
  space: SpaceSyncLogic,
  board: BoardSyncLogic,
  section: SectionSyncLogic,
  userCustomView: CustomViewSyncLogic,
  customField: CustomFieldSyncLogic,
  customFieldValue: CustomFieldValueSyncLogic,
  card: CardSyncLogic,
  tag: TeamsTagSyncLogic,
  myDayEntry: MyDayEntrySyncLogic,
  user: UserSyncLogic,
  groceryBoard: GroceryBoardSyncLogic,
  grocerySection: GrocerySectionSyncLogic,
  groceryCard: GroceryCardSyncLogic,
  cardChecklist: CardChecklistSyncLogic,
  checklistItem: CardChecklistItemSyncLogic,
  cardAttachment: CardAttachmentSyncLogic,
};

/**
 * Keeps the key order of the table. The cast drops the specific kind of each logic, so callers
 * must pair a logic with records of its own `name`.
 */
export const SYNC_LOGICS = Object.values(SYNC_LOGICS_BY_KIND) as unknown as readonly SyncLogic[];
