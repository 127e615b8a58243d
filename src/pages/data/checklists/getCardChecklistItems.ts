import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';

/** Returns the items of all the card's checklists, unsorted and without deleted checklists and items. */
export function getCardChecklistItems(store: SyncStoreSnapshot, cardId: string): CardChecklistItemRecord[] {
  return [...(store.cardsChecklistIds.get(cardId) ?? [])].flatMap((checklistId) =>
    getChildren(store.cardsChecklistItemIds, checklistId, store.checklistItem),
  );
}
