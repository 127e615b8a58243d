/*
 * Fetches a workspace's invite link when the button asks for it, not when it is rendered, and
 * swaps the icon and the label once the copying is reported as done.
 */
import { Check, Link } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncWorkspaceInviteUrl } from '../../data/workspaces/useSyncWorkspaceInviteUrl';
import { CopyButtonAsync } from '../../kit/buttons/copy/CopyButtonAsync';

interface InviteLinkButtonProps {
  workspaceId: string;
  label: string;
}

/** Copies the workspace's invite link, and then says so. */
export function InviteLinkButton({ workspaceId, label }: InviteLinkButtonProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const fetchInviteUrl = useSyncWorkspaceInviteUrl();
  // Nothing sets this back, so the check mark and the success text stay until the button is
  // unmounted.
  const [isCopied, setIsCopied] = useState(false);
  return (
    <CopyButtonAsync
      icon={isCopied ? <Check className="u-small-icon" /> : <Link className="u-small-icon" />}
      label={isCopied ? formatMessage('OnboardingAddTeammatesTab.copy-join-link.success') : label}
      fetchLink={async () => {
        // If this rejects, the event below is not tracked and the error goes on to
        // CopyButtonAsync.
        const url = await fetchInviteUrl(workspaceId);
        analytics?.track('ob_space_member_invite_link_copied');
        return url;
      }}
      onCopied={() => setIsCopied(true)}
    />
  );
}
