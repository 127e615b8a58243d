import { useEffect } from 'react';
import { useAuth } from '../../auth/useAuth';
import { useIsOnboardingCompleted } from '../../data/account/useOnboardingVisibility';
import { useSyncConnectivity } from '../../data/store/useSyncConnectivity';
import { AnimatedInOut } from '../../kit/animation/AnimatedInOut';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { classNames } from '../../kit/utils/classNames';
import './AppOnboarding.css';

const onboardingModule = new LazyModule(() => import('../../screens/onboarding/OnboardingContainer'));

/** Shows a new user's first steps above the application. */
export function AppOnboarding({ isOnboardingVisible }: { isOnboardingVisible: boolean }) {
  const onboarding = useLazyModule(onboardingModule, isOnboardingVisible);
  useReportCompletedOnboarding();
  return (
    <AnimatedInOut
      isVisible={isOnboardingVisible}
      render={({ props, isEntering, isLeaving }) => (
        <div
          {...props}
          className={classNames(
            'AppOnboarding',
            isEntering && 'AppOnboarding--in',
            isLeaving && 'AppOnboarding--out',
          )}
        >
          {isOnboardingVisible && (onboarding ? <onboarding.OnboardingContainer /> : <AppLoader />)}
        </div>
      )}
    />
  );
}

/** Tells the service that the first steps are done, and again after an outage if it didn't get the message. */
function useReportCompletedOnboarding(): void {
  const { userDetails, completeOnboarding } = useAuth();
  const [isCompleted] = useIsOnboardingCompleted();
  const { isOnline } = useSyncConnectivity();
  const isPending = userDetails?.onBoardingPending ?? false;
  useEffect(() => {
    if (isCompleted && isPending && isOnline) void completeOnboarding();
  }, [isCompleted, isPending, isOnline, completeOnboarding]);
}
