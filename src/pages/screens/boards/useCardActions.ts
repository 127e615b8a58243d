/*
 * Builds two card operations on the synced store: sending a card to the first place of its own
 * section, and copying a card while telling the board about the copy. Both look records up through
 * `read` when they run, so they work on the state of that moment.
 */
import type { CardRecord } from '../../../model/records/CardRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { type DuplicateCard, useSyncDuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { useSyncRepositionCards } from '../../data/cards/useSyncRepositionCards';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/**
 * Returns the card menu's actions that need the board. `onCardAdd` is also called for a copy that goes to
 * another section of the board.
 */
export function useCardActions(boardId: string, onCardAdd: (card: CardRecord) => void) {
  const analytics = useAnalytics();
  const { read } = useSyncContext();
  const repositionCards = useSyncRepositionCards();
  const duplicate = useSyncDuplicateCard();
  const moveToTop = useStableCallback((cardId: string) => {
    const sectionId = read().card.get(cardId)?.sectionId;
    // A card that is not in the store, or has no section, is left as it is.
    if (sectionId) repositionCards({ cardIds: [cardId], sectionId, index: 0 });
  });
  const duplicateCard: DuplicateCard = useStableCallback(async (card, targetSectionId, isAwaited) => {
    const { id } = await duplicate(card, targetSectionId);
    analytics?.track('duplicate_card_created', {
      extra_str1: card.id,
      extra_str2: id,
      extra_str3: targetSectionId,
    });
    const { card: cards, section } = read();
    const copy = cards.get(id ?? '');
    // A copy sent to another board, or one that the caller no longer waits for, is still created
    // and tracked, but not reported.
    if (copy && isAwaited() && section.get(copy.sectionId)?.boardId === boardId) onCardAdd(copy);
  });
  return { moveToTop, duplicateCard };
}
