import { useContext } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useIsOnboardingTourDismissed } from '../../data/settings/userSettingsKeys';
import { OnboardingTourContext } from './OnboardingTourContext';
import { getTourSelector, TOUR_SELECTORS, type TourAnchor } from './TOUR_SELECTORS';

/** How often, and how many times, to look for the control that adds a card to a new section. */
const ANCHOR_CHECK = { intervalMs: 100, maxCount: 10 };

/** Call these when the user has added a section or a card. If the tour asked for it, the tour goes on. */
export function useTourProgress() {
  const tour = useContext(OnboardingTourContext);
  const analytics = useAnalytics();
  const [, setIsDismissed] = useIsOnboardingTourDismissed();
  const isAt = (anchor: TourAnchor) =>
    tour?.isOpen && tour.steps[tour.currentStep]?.selector === getTourSelector(anchor);

  return {
    onSectionAdded(id: string): void {
      if (!tour || !isAt(TOUR_SELECTORS.BoardSection)) return;
      analytics?.track('ob_walkthrough_add_section_added', { extra_str1: id });
      const next = tour.currentStep + 1;
      let count = 0;
      const timer = setInterval(() => {
        const isShown = document.querySelector(getTourSelector(TOUR_SELECTORS.BoardQuickAdd)) !== null;
        if (isShown) tour.setCurrentStep(next);
        if (isShown || ++count === ANCHOR_CHECK.maxCount) clearInterval(timer);
      }, ANCHOR_CHECK.intervalMs);
    },
    onCardAdded(id: string): void {
      if (!tour || !isAt(TOUR_SELECTORS.BoardQuickAdd)) return;
      analytics?.track('ob_walkthrough_card_added', { extra_str1: id });
      setIsDismissed(true);
      tour.setIsOpen(false);
    },
  };
}
