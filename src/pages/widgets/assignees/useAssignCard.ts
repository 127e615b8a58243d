import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncUpdateCards } from '../../data/cards/useSyncUpdateCards';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Returns the handler that saves the result of the assignee picker to a card. */
export function useAssignCard(cardId: string): (owners: readonly string[]) => void {
  const analytics = useAnalytics();
  const updateCards = useSyncUpdateCards();
  return useStableCallback((owners: readonly string[]) => {
    analytics?.track('card_assignee_added', { extra_str1: cardId, extra_double1: owners.length });
    updateCards([{ id: cardId, key: 'owners', value: owners }]);
  });
}
