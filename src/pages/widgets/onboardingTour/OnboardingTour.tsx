/*
 * Holds the tour's state for everything below it and draws the current step. Components set the
 * steps, the index and the open flag through the context, and the overlay appears once its module
 * has loaded.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { OnboardingTourContext, type TourStep } from './OnboardingTourContext';

const popoverModule = new LazyModule(() => import('./TourOverlay'));

/** Hosts a guided tour, which outlives changes of the route. It is opened through `OnboardingTourContext`. */
export function OnboardingTour({ children }: { children: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false);
  const [steps, setSteps] = useState<readonly TourStep[]>([]);
  const [currentStep, setCurrentStep] = useState(0);
  const state = useMemo(
    () => ({ isOpen, steps, currentStep, setIsOpen, setSteps, setCurrentStep }),
    [isOpen, steps, currentStep],
  );
  const overlay = useLazyModule(popoverModule, isOpen);
  // Undefined while the tour is closed or the index is beyond the list, as with the initial empty
  // one, and then no overlay is drawn. The key below remounts the overlay when the index changes,
  // so a step doesn't inherit the place of the one before.
  const step = isOpen ? steps[currentStep] : undefined;
  return (
    <OnboardingTourContext value={state}>
      {children}
      {overlay && step && <overlay.TourOverlay key={currentStep} step={step} />}
    </OnboardingTourContext>
  );
}
