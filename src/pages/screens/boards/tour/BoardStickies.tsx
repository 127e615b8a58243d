/*
 * Picks one onboarding offer for a workspace and renders its sticky. useNextOffer works out the
 * next offer from the workspace record, the user's dismissals and their permissions; BoardStickies
 * renders it if it equals the offer held in shownOfferAtom. Closing an offer changes the data that
 * useNextOffer reads, so another offer may come up there, but it differs from the atom and nothing
 * is shown. The atom is declared outside the component, so it keeps its value when the component
 * unmounts.
 */
import { atom, useAtom } from 'jotai';
import { useEffect, useState } from 'react';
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

type Offer = 'import' | 'session' | 'inviteLink' | 'whatsApp';

/** The offer that this run of the application has shown. */
const shownOfferAtom = atom<Offer | null>(null);

/**
 * Offers help with a new workspace, one thing at a time. Each offer returns until the user closes it, and the next one
 * waits until Velmo is started again.
 */
export function BoardStickies({ space }: { space: SpaceRecord }) {
  const [isImporting, setIsImporting] = useState(false);
  const [, setIsLinkDismissed] = useIsStickyCopyInviteLinkDismissed();
  const [, setIsWhatsAppDismissed] = useIsStickyConnectWhatsAppTeamsDismissed();
  const offer = useNextOffer(space, isImporting);
  const [shownOffer, setShownOffer] = useAtom(shownOfferAtom);
  useEffect(() => {
    // The first offer that isn't null is stored and stays. The atom is still null when that offer
    // is found, so the sticky appears one render later, after this effect.
    if (!shownOffer) setShownOffer(offer);
  }, [offer, shownOffer, setShownOffer]);
  // After the invite link has been closed, offer may be 'whatsApp' while shownOffer is still
  // 'inviteLink', so no sticky follows.
  if (shownOffer !== offer) return null;
  switch (offer) {
    case 'import':
      return <WorkspaceImportPrompt space={space} onRunningChange={setIsImporting} />;
    case 'session':
      return <ScheduleOnboardingSession space={space} />;
    case 'inviteLink':
      return <CopyInviteLink workspaceId={space.id} onClose={() => setIsLinkDismissed(true)} />;
    case 'whatsApp':
      return <ConnectWhatsAppTeams onClose={() => setIsWhatsAppDismissed(true)} />;
    case null:
      return null;
  }
}

function useNextOffer(space: SpaceRecord, isImporting: boolean): Offer | null {
  const [isSessionDismissed] = useIsScheduleOnboardingSessionDismissed();
  const [isLinkDismissed] = useIsStickyCopyInviteLinkDismissed();
  const [isWhatsAppDismissed] = useIsStickyConnectWhatsAppTeamsDismissed();
  // The offer stays while the user connects WhatsApp in it.
  const { userDetails } = useAuth();
  // The initialiser runs once per mount, so a connection made later leaves this false.
  const [wasWhatsAppConnected] = useState(() => !!userDetails?.workspaceWhatsapp);
  const { canInviteMember } = useTeamWorkspacePermissions(space);
  if (space.spaceType !== WorkspaceTypeT.Work) return null;
  // isImporting holds the offer after the provider list has been emptied.
  if (isImporting || getExternalProviders(space).length > 0) return 'import';
  // Just an explicit false rules the session out. A missing flag still leads to it, in its small
  // form.
  if (!isSessionDismissed && space.metadata?.auto_open_calendly !== false) return 'session';
  const isAlone = Object.keys(space.members).length <= 1;
  if (!isLinkDismissed && canInviteMember && isAlone) return 'inviteLink';
  if (!isWhatsAppDismissed && !wasWhatsAppConnected) return 'whatsApp';
  return null;
}
