import { Positioning2 } from '../../../model/positions/Positioning2';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';

export interface ChecklistWithItems {
  readonly checklist: CardChecklistRecord;
  readonly items: readonly CardChecklistItemRecord[];
}

const byPosition = Positioning2.comparePositionProperty;

/** Returns a card's checklists and their items, both sorted by position. The cost doesn't grow with the store. */
export function getCardChecklists(store: SyncStoreSnapshot, cardId: string): readonly ChecklistWithItems[] {
  return getChildren(store.cardsChecklistIds, cardId, store.cardChecklist)
    .sort(byPosition)
    .map((checklist) => ({
      checklist,
      items: getChildren(store.cardsChecklistItemIds, checklist.id, store.checklistItem).sort(byPosition),
    }));
}
