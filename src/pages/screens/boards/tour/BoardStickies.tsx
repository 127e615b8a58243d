import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import {
  useIsScheduleOnboardingSessionDismissed,
  useIsStickyCopyInviteLinkDismissed,
} from '../../../data/settings/userSettingsKeys';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { CopyInviteLink } from './CopyInviteLink';
import { ScheduleOnboardingSession } from './ScheduleOnboardingSession';

/** Offers help with a new workspace, one thing at a time. Each offer returns until the user closes it. */
export function BoardStickies({ space }: { space: SpaceRecord }) {
  const [isSessionDismissed] = useIsScheduleOnboardingSessionDismissed();
  const [isLinkDismissed, setIsLinkDismissed] = useIsStickyCopyInviteLinkDismissed();
  const { canInviteMember } = useTeamWorkspacePermissions(space);
  if (space.spaceType !== WorkspaceTypeT.Work) return null;
  if (!isSessionDismissed && space.metadata?.auto_open_calendly !== false) {
    return <ScheduleOnboardingSession space={space} />;
  }
  if (!isLinkDismissed && canInviteMember) {
    return <CopyInviteLink workspaceId={space.id} onClose={() => setIsLinkDismissed(true)} />;
  }
  return null;
}
