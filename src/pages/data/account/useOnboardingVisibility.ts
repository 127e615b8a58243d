import { useAtomValue } from 'jotai';
import { useUserSessionStorageBooleanKey } from '../settings/useUserSessionStorageBooleanKey';
import { useUserSessionStorageNumberKey } from '../settings/useUserSessionStorageNumberKey';
import { userSelectors } from './userSelectors';

/** Whether the first steps are shown instead of the application, and functions that override the user's record. */
export function useOnboardingVisibility() {
  const user = useAtomValue(userSelectors.currentUser);
  const [isCompleted, setIsCompleted] = useIsOnboardingCompleted();
  const [unfinishedStep, setUnfinishedStep] = useUserSessionStorageNumberKey('onboarding-unfinished-step', 0);
  return {
    isOnboardingVisible: user !== null && (unfinishedStep > 0 || (user.onBoardingPending && !isCompleted)),
    /** The step with which the next start goes on, or 0. */
    unfinishedStep,
    /** Completes the first steps for the service and other devices, while this one still shows the rest. */
    keepOnboardingVisible(step: number): void {
      setUnfinishedStep(step);
      setIsCompleted(true);
    },
    dismissOnboarding(): void {
      setIsCompleted(true);
      setUnfinishedStep(0);
    },
  };
}

/**
 * Whether the user has gone through the first steps on this computer. The service may not know it yet if the
 * connection was lost at that moment.
 */
export function useIsOnboardingCompleted(): [boolean, (isCompleted: boolean) => void] {
  return useUserSessionStorageBooleanKey('onboarding-completed', false);
}
