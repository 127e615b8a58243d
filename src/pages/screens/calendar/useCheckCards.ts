/*
 * Gives the calendar one callback that checks or unchecks a card by its ID and reports this to
 * analytics once the update has succeeded.
 */
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { ignoreAbortedByUser, useUpdateCardsIsChecked } from '../../data/cards/useUpdateCardsIsChecked';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Like `useCheckCard`, but for any card, so that the tiles can share one function. */
export function useCheckCards(): (cardId: string, isChecked: boolean) => void {
  const analytics = useAnalytics();
  const updateChecked = useUpdateCardsIsChecked();
  return useStableCallback((cardId, isChecked) => {
    const track = () =>
      analytics?.track(isChecked ? 'checked_card' : 'unchecked_card', {
        extra_str1: cardId,
        extra_str2: JSON.stringify({ component: 'my_calendar', method: 'checkbox' }),
      });
    // A rejected update goes to `ignoreAbortedByUser` and isn't tracked. As the second argument of
    // `then`, that handler doesn't receive errors from `track`.
    updateChecked([cardId], isChecked).then(track, ignoreAbortedByUser);
  });
}
