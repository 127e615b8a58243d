/*
 * Writes the new checked state of one card and reports it to analytics only once that write has
 * succeeded. A rejected write goes to `ignoreAbortedByUser` instead, so it is not tracked.
 */
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { ignoreAbortedByUser, useUpdateCardsIsChecked } from '../../data/cards/useUpdateCardsIsChecked';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Returns the handler of a card's checkbox. `component` names the view for analytics. */
export function useCheckCard(
  cardId: string,
  component: string | undefined,
  method: 'checkbox' | 'card_icon' = 'checkbox',
): (checked: boolean) => void {
  const analytics = useAnalytics();
  const updateChecked = useUpdateCardsIsChecked();
  return useStableCallback((checked: boolean) => {
    const track = () =>
      analytics?.track(checked ? 'checked_card' : 'unchecked_card', {
        extra_str1: cardId,
        extra_str2: JSON.stringify({ component, method }),
      });
    // Passing both handlers to one `then` keeps an error thrown by `track` out of
    // `ignoreAbortedByUser`.
    updateChecked([cardId], checked).then(track, ignoreAbortedByUser);
  });
}
