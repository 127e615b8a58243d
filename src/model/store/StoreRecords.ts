/*
 * Ties each record kind to the class that represents it, and derives the store's record types from
 * that single table. A kind added to the table therefore appears in the types below, and code that
 * needs one value per kind stops compiling until it supplies one. The classes are runtime values,
 * whereas the types leave nothing behind after compilation.
 */
import { BoardRecord } from '../records/BoardRecord';
import { CardAttachmentRecord } from '../records/CardAttachmentRecord';
import { CardChecklistItemRecord } from '../records/CardChecklistItemRecord';
import { CardChecklistRecord } from '../records/CardChecklistRecord';
import { CardRecord } from '../records/CardRecord';
import { CategoryRecord } from '../records/CategoryRecord';
import { CustomFieldRecord } from '../records/CustomFieldRecord';
import { CustomFieldValueRecord } from '../records/CustomFieldValueRecord';
import { CustomViewRecord } from '../records/CustomViewRecord';
import { FileAttachmentRecord } from '../records/FileAttachmentRecord';
import { GroceryBoardRecord } from '../records/GroceryBoardRecord';
import { GroceryCardRecord } from '../records/GroceryCardRecord';
import { GrocerySectionRecord } from '../records/GrocerySectionRecord';
import { LabelRecord } from '../records/LabelRecord';
import { MyDayEntryRecord } from '../records/MyDayEntryRecord';
import { SectionRecord } from '../records/SectionRecord';
import { SpaceRecord } from '../records/SpaceRecord';
import { TaskRecord } from '../records/TaskRecord';
import { TeamsTagRecord } from '../records/TeamsTagRecord';
import { UserDetailsSyncRecord } from '../records/UserDetailsSyncRecord';

/** The record class of each kind. The order of the keys defines the order of `TYPES`. */
export const STORE_RECORD_CLASSES = {
  attachment: FileAttachmentRecord,
  category: CategoryRecord,
  label: LabelRecord,
  task: TaskRecord,
  space: SpaceRecord,
  board: BoardRecord,
  section: SectionRecord,
  userCustomView: CustomViewRecord,
  customField: CustomFieldRecord,
  customFieldValue: CustomFieldValueRecord,
  card: CardRecord,
  myDayEntry: MyDayEntryRecord,
  tag: TeamsTagRecord,
  user: UserDetailsSyncRecord,
  groceryBoard: GroceryBoardRecord,
  grocerySection: GrocerySectionRecord,
  groceryCard: GroceryCardRecord,
  cardChecklist: CardChecklistRecord,
  checklistItem: CardChecklistItemRecord,
  cardAttachment: CardAttachmentRecord,
};

/**
 * Maps each kind to its instance type and not to the class, so `StoreRecords['tag']` is a
 * `TeamsTagRecord`.
 */
export type StoreRecords = {
  [Kind in keyof typeof STORE_RECORD_CLASSES]: InstanceType<(typeof STORE_RECORD_CLASSES)[Kind]>;
};

/**
 * The union of the table's keys, such as 'task' or 'groceryCard'.
 */
export type StoreKind = keyof StoreRecords;

/**
 * A record of unspecified kind. Without narrowing, only fields that all the classes have can be
 * read, such as `id`.
 */
export type StoreRecord = StoreRecords[StoreKind];

/** An object with one value per record kind. */
export type PerKind<Value> = Record<StoreKind, Value>;
