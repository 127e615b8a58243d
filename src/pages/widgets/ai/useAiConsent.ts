import { usePersonalAiFeaturesConsent } from '../../data/settings/userSettingsKeys';
import { useSyncContext } from '../../data/store/SyncContext';
import { useSyncUpdateSpaces } from '../../data/workspaces/useSyncUpdateSpaces';
import { LazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { openModal } from '../../kit/modals/openModal';
import type { AiAgreement } from './AiAgreementModal';

const dialogModule = new LazyModule(() => import('./AiAgreementModal'));

async function askForConsent(agreement: AiAgreement): Promise<boolean> {
  const { AiAgreementModal } = await dialogModule.loadDialog();
  return (await openModal(AiAgreementModal, { agreement })) === true;
}

/**
 * Returns a function that asks the user once to agree that an AI model reads personal tasks and lists. Send
 * nothing if it resolves to false.
 */
export function usePersonalAiConsent(): () => Promise<boolean> {
  const [hasConsented, setHasConsented] = usePersonalAiFeaturesConsent();
  return useStableCallback(async () => {
    if (hasConsented) return true;
    const isGiven = await askForConsent('category');
    if (isGiven) setHasConsented(true);
    return isGiven;
  });
}

/** Like `usePersonalAiConsent`, for the content of a workspace. One member's consent counts for all. */
export function useSpaceAiConsent(): (spaceId: string, agreement: 'board' | 'checklist') => Promise<boolean> {
  const { read } = useSyncContext();
  const updateSpaces = useSyncUpdateSpaces();
  return useStableCallback(async (spaceId, agreement) => {
    if (read().space.get(spaceId)?.aiFeatureConsent) return true;
    const isGiven = await askForConsent(agreement);
    if (isGiven) updateSpaces([{ id: spaceId, key: 'aiFeatureConsent', value: true }]);
    return isGiven;
  });
}
