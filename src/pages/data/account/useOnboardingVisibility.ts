import { atom, useAtom, useAtomValue } from 'jotai';
import { useCallback } from 'react';
import { useUserSessionStorageBooleanKey } from '../settings/useUserSessionStorageBooleanKey';
import { userSelectors } from './userSelectors';

/** Overrides the user's record until the page is reloaded. It holds the user's ID, because another may sign in. */
const forcedOnboardingVisiblityState = atom<{ userId: string; isVisible: boolean } | null>(null);

/** Whether the first steps are shown instead of the application, and functions that override it. */
export function useOnboardingVisibility() {
  const user = useAtomValue(userSelectors.currentUser);
  const [forced, force] = useAtom(forcedOnboardingVisiblityState);
  const [isCompleted] = useIsOnboardingCompleted();
  const userId = user?.id ?? '';
  const isOnboardingVisible =
    user !== null && (forced?.userId === userId ? forced.isVisible : user.onBoardingPending && !isCompleted);
  return {
    isOnboardingVisible,
    keepOnboardingVisible: useCallback(() => force({ userId, isVisible: true }), [force, userId]),
    dismissOnboarding: useCallback(() => force({ userId, isVisible: false }), [force, userId]),
  };
}

/**
 * Whether the user has gone through the first steps on this computer. The service may not know it yet if the
 * connection was lost at that moment.
 */
export function useIsOnboardingCompleted(): [boolean, (isCompleted: boolean) => void] {
  return useUserSessionStorageBooleanKey('onboarding-completed', false);
}
