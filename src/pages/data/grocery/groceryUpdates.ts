/*
 * Builds new grocery records without writing them to a store; callers pass in the current records
 * and apply the result. Single edits go through updateRecord, while batches go through
 * updateRecords with a set of rules that differ between boards and cards. The batch functions
 * reuse the single-edit functions as their update rule, so both routes change a record the same
 * way.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { isCardNameValid } from '../../../model/cards/isCardNameValid';
import { BoardStatus } from '../../../model/enums/BoardStatus';
import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { updateRecord } from '../updates/changeRecord';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid, isBoardNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface NewGroceryCard {
  /** The existing items of the section. */
  cards: Iterable<GroceryCardRecord>;
  grocerySectionId: string;
  name: string;
  id?: string;
}

/**
 * The map holds the current records. Updates and clientSyncCounter are handed on to updateRecords
 * untouched.
 */
interface GroceryBoardsUpdate {
  groceryBoard: ReadonlyMap<string, GroceryBoardRecord>;
  updates: Iterable<RecordEdit<'groceryBoard'>>;
  clientSyncCounter: number;
}

interface GroceryCardsUpdate {
  cards: ReadonlyMap<string, GroceryCardRecord>;
  updates: Iterable<RecordEdit<'groceryCard'>>;
  clientSyncCounter: number;
}

export function updateGroceryBoard(update: RecordUpdate<'groceryBoard'>): GroceryBoardRecord {
  return updateRecord('groceryBoard', update);
}

export function updateGroceryBoards({ groceryBoard, ...batch }: GroceryBoardsUpdate): {
  groceryBoards: Map<string, GroceryBoardRecord>;
} {
  const rules = {
    caller: 'updateGroceryBoards',
    noun: 'board',
    update: updateGroceryBoard,
    // Archived is the only board status that this rule reports as frozen.
    isFrozen: (board: GroceryBoardRecord) => board.status === BoardStatus.ARCHIVED,
    isNameValid: isBoardNameValid,
  };
  return { groceryBoards: updateRecords(rules, { records: groceryBoard, ...batch }) };
}

/** Creates an item positioned at the end of its section. Throws if the name is invalid. */
export function createGroceryCard({
  cards,
  grocerySectionId,
  name,
  id = createGlobalModelId('uuid4'),
}: NewGroceryCard): GroceryCardRecord {
  // The name is checked before anything is built, so an invalid one leaves no half-made record.
  assertNameValid('createGroceryCard', name, isCardNameValid);
  // Only active items count for the position. With two active items and one checked item,
  // getLastPosition sees just the two. The spread is needed because an Iterable has no filter
  // method.
  const active = [...cards].filter(({ status }) => status === GroceryCardStatus.Active);
  return GroceryCardRecord.create({
    id,
    grocerySectionId,
    name,
    position: getLastPosition(active),
    dirty: 1,
    pendingInitialSync: true,
  });
}

export function updateGroceryCard(update: RecordUpdate<'groceryCard'>): GroceryCardRecord {
  return updateRecord('groceryCard', update);
}

export function updateGroceryCards({ cards, ...batch }: GroceryCardsUpdate): {
  groceryCards: Map<string, GroceryCardRecord>;
} {
  const rules = {
    caller: 'updateGroceryCards',
    noun: 'GroceryCard',
    update: updateGroceryCard,
    // Deleted items are not frozen by this rule; only archived ones are.
    isFrozen: (card: GroceryCardRecord) => card.status === GroceryCardStatus.Archived,
    isNameValid: isCardNameValid,
  };
  return { groceryCards: updateRecords(rules, { records: cards, ...batch }) };
}
