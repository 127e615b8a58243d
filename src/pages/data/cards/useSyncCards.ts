import { useAtomValue } from 'jotai';
import { cardSelectors } from './cardSelectors';
import { useSyncCreateCard } from './useSyncCreateCard';
import { useSyncUpdateCards } from './useSyncUpdateCards';

/** All cards, by section in their order and by id. */
export function useSyncCards() {
  const { allMap: cards, groupedMap: syncCards } = useAtomValue(cardSelectors.bySection);
  return { cards, syncCards, createCard: useSyncCreateCard(), updateCards: useSyncUpdateCards() };
}
