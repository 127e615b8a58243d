import { useAtomValue } from 'jotai';
import { onboardingGPTState } from '../../data/account/onboardingGPTState';
import { useOnboardingVisibility } from '../../data/account/useOnboardingVisibility';
import { useIsStickyMyDayVideoDismissed } from '../../data/settings/userSettingsKeys';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useIsPainted } from '../../kit/hooks/useIsPainted';

const stickyModule = new LazyModule(() => import('./MyDayVideoSticky'), { isOnFirstScreen: true });

/** Offers a short film about My Day until the user closes it. */
export function EducationalVideo() {
  const [isDismissed, setIsDismissed] = useIsStickyMyDayVideoDismissed();
  const { isOnboardingVisible } = useOnboardingVisibility();
  const { unfinishedWorkspaceId } = useAtomValue(onboardingGPTState);
  const isShown = !isDismissed && !isOnboardingVisible && !unfinishedWorkspaceId;
  const isPainted = useIsPainted();
  const sticky = useLazyModule(stickyModule, isShown && isPainted);
  return sticky && isShown && <sticky.MyDayVideoSticky onClose={() => setIsDismissed(true)} />;
}
