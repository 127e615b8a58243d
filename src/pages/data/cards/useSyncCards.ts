import { useAtomValue } from 'jotai';
import { cardSelectors } from './cardSelectors';
import { useSyncCreateCard } from './useSyncCreateCard';
import { useSyncDuplicateCard } from './useSyncDuplicateCard';
import { useSyncUpdateCards } from './useSyncUpdateCards';

/**
 * Returns all active cards: `cards` by section ID and sorted by position, `syncCards` by card ID. This
 * re-renders whenever any card changes, so use the individual hooks if you only need an operation.
 */
export function useSyncCards() {
  const { allMap: cards, groupedMap: syncCards } = useAtomValue(cardSelectors.bySection);
  return {
    cards,
    syncCards,
    createCard: useSyncCreateCard(),
    duplicateCard: useSyncDuplicateCard(),
    updateCards: useSyncUpdateCards(),
  };
}
