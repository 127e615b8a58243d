/*
 * Fetches a workspace's invitation link and shows it in a read-only field with a button to copy
 * it. The link starts as null, which shows a spinner, and then becomes either the address or an
 * empty string after a failure. Clicking the field copies the link just as the button does, and
 * each copy is tracked.
 */
import { useEffect, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncWorkspaceInviteUrl } from '../../../data/workspaces/useSyncWorkspaceInviteUrl';
import { CopyButton } from '../../../kit/buttons/copy/CopyButton';
import { useCopyLink } from '../../../kit/buttons/copy/useCopyLink';
import { TextField } from '../../../kit/fields/TextField';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { useRequestErrorToast } from '../useRequestErrorToast';
import './WorkspaceManagementInviteLink.css';

interface WorkspaceManagementInviteLinkProps {
  workspaceId: string;
  inputId: string;
}

export function WorkspaceManagementInviteLink({ workspaceId, inputId }: WorkspaceManagementInviteLinkProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const fetchLink = useSyncWorkspaceInviteUrl();
  const copyLink = useCopyLink();
  const showError = useRequestErrorToast();
  // Null while loading, and empty after a failure.
  const [link, setLink] = useState<string | null>(null);

  // Unmounting, or a change of workspace, aborts the request.
  useEffect(() => {
    const controller = new AbortController();
    fetchLink(workspaceId, controller.signal).then(setLink, (error) => {
      // A rejection after an abort isn't worth a toast, since nobody is waiting for this link any
      // more.
      if (controller.signal.aborted) return;
      // The empty string ends the spinner and leaves a disabled copy button.
      setLink('');
      showError(error);
    });
    return () => controller.abort();
  }, [fetchLink, workspaceId, showError]);

  const copy = () => {
    // Covers both null and the empty string, because the field can be clicked while there is
    // nothing to copy.
    if (!link) return;
    analytics?.track('space_member_invite_link_copied', { extra_str1: workspaceId });
    void copyLink(link);
  };
  // A click on the button bubbles up to the div, which skips it by looking for an enclosing
  // button. Without that check one click would run the copy handler twice.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside does the same for the keyboard.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button inside does the same for the keyboard.
    <div
      className="WorkspaceManagementInviteLink"
      onClick={({ target }) => target instanceof Element && !target.closest('button') && copy()}
    >
      <TextField
        readOnly
        id={inputId}
        value={link ?? ''}
        privateInSessionReplay
        endElement={
          link === null ? (
            <Delayed>
              <LoadingSpinnerIcon />
            </Delayed>
          ) : (
            <CopyButton
              link={link}
              label={formatMessage('_.buttons.copy')}
              icon={false}
              disabled={!link}
              onClick={copy}
            />
          )
        }
      />
    </div>
  );
}
