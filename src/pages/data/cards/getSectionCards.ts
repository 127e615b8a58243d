/*
 * Lists what a section shows, in board order, for callers that hold a store snapshot.
 */
import { CardStatus } from '../../../model/enums/CardStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { compareSiblings } from '../updates/compareSiblings';

export type CardFilter = (card: CardRecord) => boolean;

/** Returns the section's active cards that pass the filter, sorted by position. */
export function getSectionCards(
  store: SyncStoreSnapshot,
  sectionId: string,
  filter?: CardFilter,
): CardRecord[] {
  // `filter` creates a new array, so sorting doesn't reorder the list that `getChildren` returned.
  // Without a filter, each active card passes.
  return getChildren(store.sectionsCardIds, sectionId, store.card)
    .filter((card) => card.status === CardStatus.ACTIVE && (filter?.(card) ?? true))
    .sort(compareSiblings);
}
