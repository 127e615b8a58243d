import { useState } from 'react';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAuth } from '../../../auth/useAuth';
import {
  useIsScheduleOnboardingSessionDismissed,
  useIsStickyConnectWhatsAppTeamsDismissed,
  useIsStickyCopyInviteLinkDismissed,
} from '../../../data/settings/userSettingsKeys';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { ConnectWhatsAppTeams } from './ConnectWhatsAppTeams';
import { CopyInviteLink } from './CopyInviteLink';
import { ScheduleOnboardingSession } from './ScheduleOnboardingSession';
import { getExternalProviders, WorkspaceImportPrompt } from './WorkspaceImportPrompt';

/** Offers help with a new workspace, one thing at a time. Each offer returns until the user closes it. */
export function BoardStickies({ space }: { space: SpaceRecord }) {
  const [isSessionDismissed] = useIsScheduleOnboardingSessionDismissed();
  const [isLinkDismissed, setIsLinkDismissed] = useIsStickyCopyInviteLinkDismissed();
  const [isWhatsAppDismissed, setIsWhatsAppDismissed] = useIsStickyConnectWhatsAppTeamsDismissed();
  // The offer stays while the user connects WhatsApp in it.
  const { userDetails } = useAuth();
  const [wasWhatsAppConnected] = useState(() => !!userDetails?.workspaceWhatsapp);
  const [isImporting, setIsImporting] = useState(false);
  const { canInviteMember } = useTeamWorkspacePermissions(space);
  if (space.spaceType !== WorkspaceTypeT.Work) return null;
  if (isImporting || getExternalProviders(space).length > 0) {
    return <WorkspaceImportPrompt space={space} onRunningChange={setIsImporting} />;
  }
  if (!isSessionDismissed && space.metadata?.auto_open_calendly !== false) {
    return <ScheduleOnboardingSession space={space} />;
  }
  if (!isLinkDismissed && canInviteMember) {
    return <CopyInviteLink workspaceId={space.id} onClose={() => setIsLinkDismissed(true)} />;
  }
  if (!isWhatsAppDismissed && !wasWhatsAppConnected) {
    return <ConnectWhatsAppTeams onClose={() => setIsWhatsAppDismissed(true)} />;
  }
  return null;
}
