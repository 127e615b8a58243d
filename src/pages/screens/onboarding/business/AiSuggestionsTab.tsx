/*
 * Runs the business questions and, once they end, stores the outcome in the workspace metadata and
 * the user's settings. It then hands the id of the first created board to its parent.
 */
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAuthUpdateUserSettings } from '../../../auth/useAuthUpdateUserSettings';
import { useSyncUpdateSpaces } from '../../../data/workspaces/useSyncUpdateSpaces';
import { OnboardingAI } from './OnboardingAI';

interface AiSuggestionsTabProps {
  space: SpaceRecord;
  isShort: boolean;
  onFinish: (firstBoardId: string | undefined) => void;
}

/** Sets up the workspace of a business, and chooses which hints it gets afterwards. */
export function AiSuggestionsTab({ space, isShort, onFinish }: AiSuggestionsTabProps) {
  const updateSpaces = useSyncUpdateSpaces();
  const { updateUserSettings } = useAuthUpdateUserSettings();
  return (
    <OnboardingAI
      workspaceId={space.id}
      allowSkipInvite={isShort}
      onFinish={({ boards, autoOpenCalendly }) => {
        // Any stored flag is dropped before it is decided anew, so an earlier true can't outlive a
        // run that ends with autoOpenCalendly false. The remaining keys are kept because the whole
        // object is written back.
        const { auto_open_calendly: _, ...metadata } = { ...space.metadata };
        const value = autoOpenCalendly ? { ...metadata, auto_open_calendly: true } : metadata;
        updateSpaces([{ id: space.id, key: 'metadata', value }]);
        updateUserSettings({
          isScheduleOnboardingSessionDismissed: !autoOpenCalendly,
          isOnboardingTourDismissed: isShort,
        });
        // An empty list of boards gives undefined.
        onFinish(boards[0]?.id);
      }}
    />
  );
}
