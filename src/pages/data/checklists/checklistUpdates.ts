/*
 * Creates and edits checklists and their items as records, leaving the write to the caller. Both
 * kinds take the same path: creation checks the name and finds a position after the live siblings,
 * while a batch goes through updateRecords with rules specific to the kind. The batch functions
 * return just the changed records by ID, so an empty map means there is nothing to write.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { updateRecord } from '../updates/changeRecord';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid, isChecklistItemNameValid, isChecklistNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface NewCardChecklist {
  /** The existing checklists of the card. */
  cardChecklists: Iterable<CardChecklistRecord>;
  cardId: string;
  name: string;
  id?: string;
}

interface CardChecklistsUpdate {
  cardChecklists: ReadonlyMap<string, CardChecklistRecord>;
  updates: Iterable<RecordEdit<'cardChecklist'>>;
  clientSyncCounter: number;
}

interface NewChecklistItem {
  /** The existing items of the checklist. */
  checklistItems: Iterable<CardChecklistItemRecord>;
  checklistId: string;
  name: string;
  dueDate?: string | null;
  owners?: readonly string[] | null;
  id?: string;
}

interface ChecklistItemsUpdate {
  checklistItems: ReadonlyMap<string, CardChecklistItemRecord>;
  updates: Iterable<RecordEdit<'checklistItem'>>;
  clientSyncCounter: number;
}

/** Creates a checklist positioned after the card's other checklists. Throws if the name is invalid. */
export function createCardChecklist({
  cardChecklists,
  cardId,
  name,
  id = createGlobalModelId('uuid4'),
}: NewCardChecklist): CardChecklistRecord {
  // Comes first, so an invalid name throws before a record is built.
  assertNameValid('createCardChecklist', name, isChecklistNameValid);
  // Without this filter, a deleted checklist at the end would still decide the position of the new
  // one.
  const live = [...cardChecklists].filter(({ status }) => status !== CardCheckListStatus.DELETED);
  return CardChecklistRecord.create({ id, cardId, name, position: getLastPosition(live), dirty: 1 });
}

/**
 * Takes neither a name rule nor a test for deleted checklists; updateCardChecklists supplies both
 * for a batch.
 */
export function updateCardChecklist(update: RecordUpdate<'cardChecklist'>): CardChecklistRecord {
  return updateRecord('cardChecklist', update);
}

export function updateCardChecklists({ cardChecklists, ...batch }: CardChecklistsUpdate): {
  cardChecklists: Map<string, CardChecklistRecord>;
} {
  const rules = {
    caller: 'updateCardChecklists',
    noun: 'CardChecklist',
    update: updateCardChecklist,
    // Checklists are marked as deleted through their status, not through an isDeleted flag as
    // lists are.
    isFrozen: (checklist: CardChecklistRecord) => checklist.status === CardCheckListStatus.DELETED,
    isNameValid: isChecklistNameValid,
  };
  // The rest of the batch, updates and clientSyncCounter, passes through as it is. The map is
  // renamed because updateRecords expects it as records for every kind.
  return { cardChecklists: updateRecords(rules, { records: cardChecklists, ...batch }) };
}

/** Creates an item positioned at the end of its checklist. Throws if the name is invalid. */
export function createChecklistItem({
  checklistItems,
  checklistId,
  name,
  dueDate = null,
  owners = null,
  id = createGlobalModelId('uuid4'),
}: NewChecklistItem): CardChecklistItemRecord {
  assertNameValid('createChecklistItem', name, isChecklistItemNameValid);
  // Only the status is tested, not the checklistId. The caller must pass the items of this one
  // checklist, or items of others would affect the position.
  const live = [...checklistItems].filter(({ status }) => status !== CardCheckListItemStatus.DELETED);
  const position = getLastPosition(live);
  return CardChecklistItemRecord.create({ id, checklistId, name, position, dueDate, owners, dirty: 1 });
}

export function updateCardChecklistItem(update: RecordUpdate<'checklistItem'>): CardChecklistItemRecord {
  return updateRecord('checklistItem', update);
}

export function updateCardChecklistItems({ checklistItems, ...batch }: ChecklistItemsUpdate): {
  checklistItems: Map<string, CardChecklistItemRecord>;
} {
  const rules = {
    caller: 'updateCardChecklistItems',
    noun: 'CardChecklistItem',
    update: updateCardChecklistItem,
    // Items have their own status enum, so they can't share the test used for checklists.
    isFrozen: (item: CardChecklistItemRecord) => item.status === CardCheckListItemStatus.DELETED,
    isNameValid: isChecklistItemNameValid,
  };
  // An item may have several edits in one batch: moveChecklistItem sets its checklistId and its
  // position together. The map still holds that item once, under its ID.
  return { checklistItems: updateRecords(rules, { records: checklistItems, ...batch }) };
}
