/*
 * Works out the record changes for adding, moving and updating the status of grocery items. The
 * functions read a store snapshot and return updates for the caller to apply, or undefined where
 * nothing changes. Sections are created only when an item needs one, so a section in use here may
 * not be in the store yet. `ifNew` then adds it to the same updates as the item.
 */
import { deriveId } from '../../../base/deriveId';
import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { GrocerySectionRecord } from '../../../model/records/GrocerySectionRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { getLastPosition } from '../updates/getLastPosition';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { createGroceryCard, updateGroceryCards } from './groceryUpdates';

/** A category from the grocery catalog. */
interface GroceryCategory {
  readonly categoryId: number;
  /**
   * Used only to name a new section. An existing section keeps its own name.
   */
  readonly categoryName: string;
}

export interface NewGroceryItem extends GroceryCategory {
  readonly boardId: string;
  readonly name: string;
}

interface GroceryItemMove extends GroceryCategory {
  readonly cardId: string;
  /** Defaults to the section of the category. */
  readonly sectionId?: string | null | undefined;
}

function getSections(store: SyncStoreSnapshot, boardId: string): GrocerySectionRecord[] {
  return getChildren(store.groceryBoardsSectionIds, boardId, store.grocerySection);
}

function getItems(store: SyncStoreSnapshot, sectionId: string): GroceryCardRecord[] {
  return getChildren(store.grocerySectionsCardIds, sectionId, store.groceryCard);
}

/** Returns the board's section for the category, or a new section record if there is none yet. */
function findOrCreateSection(
  store: SyncStoreSnapshot,
  groceryBoardId: string,
  { categoryId, categoryName }: GroceryCategory,
): GrocerySectionRecord {
  return (
    getSections(store, groceryBoardId).find((section) => section.groceryCategoryId === categoryId) ??
    GrocerySectionRecord.create({
      // Two members who add the first item of a category must create the same section.
      id: deriveId('grocerySection', groceryBoardId, categoryId),
      groceryBoardId,
      groceryCategoryId: categoryId,
      name: categoryName,
      dirty: 1,
    })
  );
}

/**
 * Keeps a section that is already stored out of the updates, so adding an item doesn't write its
 * section again.
 */
function ifNew(store: SyncStoreSnapshot, section: GrocerySectionRecord): GrocerySectionRecord[] {
  return store.grocerySection.has(section.id) ? [] : [section];
}

export function addGroceryItem(
  store: SyncStoreSnapshot,
  item: NewGroceryItem,
): readonly [GroceryCardRecord, SyncUpdates] {
  const section = findOrCreateSection(store, item.boardId, item);
  const card = createGroceryCard({
    cards: getItems(store, section.id),
    grocerySectionId: section.id,
    name: item.name,
  });
  // A new section travels with its first item, which would otherwise refer to a section that
  // doesn't exist.
  return [card, { grocerySection: ifNew(store, section), groceryCard: [card] }];
}

/** Moves an item to the end of another section of the same board. */
export function moveGroceryItem(store: SyncStoreSnapshot, move: GroceryItemMove): SyncUpdates | undefined {
  const { cardId: id, sectionId } = move;
  const source = store.grocerySection.get(store.groceryCard.get(id)?.grocerySectionId ?? '');
  if (!source) throw new Error(`moveGroceryItem(): item "${id}" or its section doesn't exist`);
  const { groceryBoardId } = source;
  // Looks for `sectionId` only among this board's sections. If it is missing, null or from another
  // board, the category decides.
  const target =
    getSections(store, groceryBoardId).find((section) => section.id === sectionId) ??
    findOrCreateSection(store, groceryBoardId, move);
  // An item that is already in the target section keeps its place instead of moving to the end.
  if (target === source) return undefined;
  // The position changes along with the section, because the old one was relative to the items of
  // the source section.
  const { groceryCards } = updateGroceryCards({
    cards: store.groceryCard,
    updates: [
      { id, key: 'grocerySectionId', value: target.id },
      { id, key: 'position', value: getLastPosition(getItems(store, target.id)) },
    ],
    clientSyncCounter: store.clientSyncCounter,
  });
  // Returning here also leaves out a new target section, so none is created without an item.
  if (groceryCards.size === 0) return undefined;
  return { grocerySection: ifNew(store, target), groceryCard: [...groceryCards.values()] };
}

/** Sets the status of all checked items on the board. Also returns how many there were. */
export function changeCheckedGroceryItems(
  store: SyncStoreSnapshot,
  boardId: string,
  value: GroceryCardStatus,
): readonly [number, SyncUpdates | undefined] {
  const updates = getSections(store, boardId)
    .flatMap(({ id }) => getItems(store, id))
    .filter(({ status }) => status === GroceryCardStatus.Checked)
    .map(({ id }) => ({ id, key: 'status', value }) as const);
  const { groceryCard: cards, clientSyncCounter } = store;
  const { groceryCards } = updateGroceryCards({ cards, updates, clientSyncCounter });
  // Counts the cards that `updateGroceryCards` returned, not the updates requested, so the number
  // matches the records in the result.
  const { size } = groceryCards;
  return [size, size > 0 ? { groceryCard: [...groceryCards.values()] } : undefined];
}
