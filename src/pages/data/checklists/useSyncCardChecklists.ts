/*
 * Gives a component a live, nested view of one card's checklists. A selector over the two
 * checklist tables rebuilds the tree from the snapshot, and areEqual tells it whether the new tree
 * differs from the last one.
 */
import { useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { getChildren } from '../store/getChildren';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

export interface ChecklistWithItems {
  readonly checklist: CardChecklistRecord;
  readonly items: readonly CardChecklistItemRecord[];
}

const byPosition = Positioning2.comparePositionProperty;

export function getCardChecklists(store: SyncStoreSnapshot, cardId: string): readonly ChecklistWithItems[] {
  return getChildren(store.cardsChecklistIds, cardId, store.cardChecklist)
    .sort(byPosition)
    .map((checklist) => ({
      checklist,
      items: getChildren(store.cardsChecklistItemIds, checklist.id, store.checklistItem).sort(byPosition),
    }));
}

/**
 * Every run of getCardChecklists makes new wrapper objects and arrays, so comparing the trees by
 * reference would always report a change. Records are compared by identity instead. Without the
 * length check, a tree of one checklist would equal a longer tree that starts with the same one.
 */
function areEqual(a: readonly ChecklistWithItems[], b: readonly ChecklistWithItems[]): boolean {
  return (
    a.length === b.length &&
    a.every(
      ({ checklist, items }, i) => checklist === b[i]?.checklist && areArraysShallowEqual(items, b[i].items),
    )
  );
}

/** Returns a card's checklists and their items, both sorted by position. The cost doesn't grow with the store. */
export function useSyncCardChecklists(cardId: string): readonly ChecklistWithItems[] {
  // The memo keeps one selector across renders until cardId changes.
  return useSyncStoreSubscription(
    useMemo(
      () =>
        createDerivedSelector(
          ['cardChecklist', 'checklistItem'],
          (store) => getCardChecklists(store, cardId),
          areEqual,
        ),
      [cardId],
    ),
  );
}
