import { useCallback } from 'react';
import { useIsOnboardingTourDismissed } from '../../data/settings/userSettingsKeys';
import { useOnboardingTour } from './OnboardingTourContext';

/** Returns a function that ends the tour on all of the user's devices. */
export function useDismissTour(): () => void {
  const { setIsOpen } = useOnboardingTour();
  const [, setIsDismissed] = useIsOnboardingTourDismissed();
  return useCallback(() => {
    setIsDismissed(true);
    setIsOpen(false);
  }, [setIsDismissed, setIsOpen]);
}
