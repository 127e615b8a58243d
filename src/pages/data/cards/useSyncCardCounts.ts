import { useMemo } from 'react';
import { areObjectsShallowEqual } from '../../../base/areObjectsShallowEqual';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getCardChecklistItems } from '../checklists/getCardChecklistItems';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

export interface CardCounts {
  readonly attachmentsCount: number;
  readonly checklistsCount: number;
  readonly itemsCount: number;
  readonly checkedItemsCount: number;
}

const KINDS = ['cardAttachment', 'cardChecklist', 'checklistItem'] as const;

function count(store: SyncStoreSnapshot, cardId: string): CardCounts {
  const items = getCardChecklistItems(store, cardId);
  return {
    attachmentsCount: store.cardsAttachmentIds.get(cardId)?.size ?? 0,
    checklistsCount: store.cardsChecklistIds.get(cardId)?.size ?? 0,
    itemsCount: items.length,
    checkedItemsCount: items.filter(({ status }) => status === CardCheckListItemStatus.CHECKED).length,
  };
}

/** Counts a card's contents from the store's indexes, so the cost doesn't grow with the store. */
export function useSyncCardCounts(cardId: string): CardCounts {
  return useSyncStoreSubscription(
    useMemo(
      () => createDerivedSelector(KINDS, (store) => count(store, cardId), areObjectsShallowEqual),
      [cardId],
    ),
  );
}
