import { useState } from 'react';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';

const wizardModule = new LazyModule(() => import('./MobileOnboardingWizard'));

/** The shell shows a new user's first steps. This adds the part that a link can open later. */
export const onboardingScreen: ScreenDefinition = { name: 'onboarding', DeepLinks: MobileOnboardingLink };

function MobileOnboardingLink() {
  const [request, setRequest] = useState<{ spaceId: string; teamType: string | undefined } | null>(null);
  const [isVisible, setIsVisible] = useState(false);
  // The link may arrive before the workspace does.
  const workspace = useSyncQueryModelById('space', request?.spaceId ?? null);
  const wizard = useLazyModule(wizardModule, workspace !== null);
  useDeepLink('mobileonboarding', (newRequest) => {
    setRequest(newRequest);
    setIsVisible(true);
  });
  return (
    wizard &&
    workspace && (
      <wizard.MobileOnboardingWizard
        isVisible={isVisible}
        workspace={workspace}
        teamType={request?.teamType}
        onClose={() => setIsVisible(false)}
      />
    )
  );
}
