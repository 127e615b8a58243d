import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useSyncUpdateCards } from '../cards/useSyncUpdateCards';

/** Returns a function for when the user has seen a card's activity. */
export function useMarkCardAsRead(): (cardId: string) => void {
  const updateCards = useSyncUpdateCards();
  return useStableCallback((id) =>
    updateCards([
      { id, key: 'hasUnreadActivity', value: false },
      { id, key: 'unreadChatMentionCount', value: 0 },
    ]),
  );
}
