import { useContext } from 'react';
import { onHTMLElementExists } from '../../../kit/utils/onHTMLElementExists';
import { OnboardingTourContext } from '../../onboardingTour/OnboardingTourContext';
import { getCustomFieldsSteps } from './getCustomFieldsSteps';

/** Returns a function that starts the tour on the open board as soon as its table is shown. */
export function useStartCustomFieldsTour() {
  const tour = useContext(OnboardingTourContext);
  return async (fieldName: string): Promise<void> => {
    if (!tour) return;
    const steps = getCustomFieldsSteps(fieldName);
    const targets = await Promise.allSettled(steps.map(({ selector }) => onHTMLElementExists({ selector })));
    // Not every member may change the board's view, for example.
    const shown = steps.filter((_, index) => targets[index]?.status === 'fulfilled');
    if (shown.length === 0) return;
    tour.setSteps(shown);
    tour.setCurrentStep(0);
    tour.setIsOpen(true);
  };
}
