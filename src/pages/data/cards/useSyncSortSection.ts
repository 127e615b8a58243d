/*
 * Sorts the cards of one section by rewriting their positions. The hook hands sortSection to the
 * store writer; sortSection reads the section's cards from the snapshot and turns each new
 * position into a card edit.
 */
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCard } from './cardUpdates';
import { getSectionCards } from './getSectionCards';
import type { CardComparator } from './SortBy';

interface SectionSort {
  readonly sectionId: string;
  readonly compare: CardComparator;
}

export function sortSection(
  store: SyncStoreSnapshot,
  { sectionId, compare }: SectionSort,
): SyncUpdates | undefined {
  const { clientSyncCounter } = store;
  const { updated } = Positioning2.applySort(getSectionCards(store, sectionId), compare, (model, value) =>
    updateCard({ model, key: 'position', value, clientSyncCounter }),
  );
  // When applySort reports no updated cards, the result is undefined rather than an update with an
  // empty list.
  return updated.length > 0 ? { card: updated } : undefined;
}

/** Gives the cards of a section the positions that put them in an order. Equal cards keep their order. */
export function useSyncSortSection(): (sort: SectionSort) => void {
  return useStoreWriter(sortSection);
}
