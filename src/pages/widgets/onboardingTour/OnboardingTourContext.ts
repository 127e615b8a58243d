import { createContext, type Dispatch, type ReactNode, type SetStateAction, useContext } from 'react';

export interface TourStep {
  /** The first element that matches is cut out of the dimmed window. */
  readonly selector: string;
  readonly content: ReactNode;
  /** Called with the target each time the step is shown. */
  readonly action?: (target: HTMLElement) => void;
  /** Called when the step is left. */
  readonly actionAfter?: () => void;
  /** Called when the user leaves the tour with Escape, which also closes it. */
  readonly onEscape?: () => void;
  /** Whether the target can be used. All others are blocked. */
  readonly stepInteraction?: boolean;
}

export interface OnboardingTourState {
  readonly isOpen: boolean;
  readonly steps: readonly TourStep[];
  readonly currentStep: number;
  readonly setIsOpen: Dispatch<SetStateAction<boolean>>;
  readonly setSteps: Dispatch<SetStateAction<readonly TourStep[]>>;
  readonly setCurrentStep: Dispatch<SetStateAction<number>>;
}

export const OnboardingTourContext = createContext<OnboardingTourState | null>(null);

export function useOnboardingTour(): OnboardingTourState {
  const state = useContext(OnboardingTourContext);
  if (!state) throw new Error('useOnboardingTour(): there is no OnboardingTour above');
  return state;
}
