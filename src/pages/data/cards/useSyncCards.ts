import { useAtomValue } from 'jotai';
import { cardSelectors } from './cardSelectors';
import { useSyncCreateCard } from './useSyncCreateCard';
import { useSyncUpdateCards } from './useSyncUpdateCards';

/** Returns all active cards: `cards` by section ID and sorted by position, `syncCards` by card ID. */
export function useSyncCards() {
  const { allMap: cards, groupedMap: syncCards } = useAtomValue(cardSelectors.bySection);
  return { cards, syncCards, createCard: useSyncCreateCard(), updateCards: useSyncUpdateCards() };
}
