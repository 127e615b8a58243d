/*
 * Decides whether a film is offered, loads its code on demand and records its dismissal when it is
 * closed.
 */
import { useAtomValue } from 'jotai';
import { onboardingGPTState } from '../../data/account/onboardingGPTState';
import { useOnboardingVisibility } from '../../data/account/useOnboardingVisibility';
import { useLazyModule } from '../../kit/hooks/LazyModule';
import { useIsPainted } from '../../kit/hooks/useIsPainted';
import { videosConfig } from './videosConfig';

/** Offers a short film about a part of the application until the user closes it. */
export function EducationalVideo({ configKey }: { configKey: keyof typeof videosConfig }) {
  const { module, useIsDismissed } = videosConfig[configKey];
  // The hook comes from the config, so configKey should stay the same while the component is
  // mounted: another key would call a different hook in this place.
  const [isDismissed, setIsDismissed] = useIsDismissed();
  const { isOnboardingVisible } = useOnboardingVisibility();
  const { unfinishedWorkspaceId } = useAtomValue(onboardingGPTState);
  const isShown = !isDismissed && !isOnboardingVisible && !unfinishedWorkspaceId;
  const isPainted = useIsPainted();
  const Video = useLazyModule(module, isShown && isPainted);
  // Checks isShown again, so that a film that is already loaded disappears when onboarding becomes
  // visible.
  return Video && isShown && <Video onClose={() => setIsDismissed(true)} />;
}
