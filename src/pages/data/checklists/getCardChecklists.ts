/*
 * Builds the nested view of one card's checklists from a store snapshot. The card's ID leads
 * through one index to its checklists, and each checklist's ID leads through a second index to its
 * items.
 */
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { compareSiblings } from '../updates/compareSiblings';

export interface ChecklistWithItems {
  readonly checklist: CardChecklistRecord;
  readonly items: readonly CardChecklistItemRecord[];
}

/** Returns a card's checklists and their items, both sorted by position. The cost doesn't grow with the store. */
export function getCardChecklists(store: SyncStoreSnapshot, cardId: string): readonly ChecklistWithItems[] {
  // Array sort works in place, so this relies on getChildren handing over an array that may be
  // reordered.
  return getChildren(store.cardsChecklistIds, cardId, store.cardChecklist)
    .sort(compareSiblings)
    .map((checklist) => ({
      checklist,
      items: getChildren(store.cardsChecklistItemIds, checklist.id, store.checklistItem).sort(
        compareSiblings,
      ),
    }));
}
