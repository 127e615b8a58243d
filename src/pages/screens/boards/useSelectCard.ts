import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useRouterSelectTask } from '../../navigation/routes/navigationHooks';

export type SelectCard = (cardId: string, options?: { shiftKey?: boolean; activity?: boolean }) => void;

/** Returns the stable handler for a click on a card. */
export function useSelectCard(): SelectCard {
  const analytics = useAnalytics();
  const selectTask = useRouterSelectTask();
  return useStableCallback((cardId, { activity = false } = {}) => {
    analytics?.track(activity ? 'card_activity_opened' : 'card_opened', {
      extra_str1: cardId,
      extra_str2: activity ? 'board_unread_indicator' : 'board',
    });
    selectTask(cardId, activity);
  });
}
