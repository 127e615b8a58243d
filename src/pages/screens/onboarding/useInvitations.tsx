/*
 * Collects e-mail addresses, sends them as one request and reports the progress as a status that
 * goes from idle to loading and then to done or error. Both `send` and the returned `setText` act
 * on that status, and the flags for the view are derived from it on each render. After a success,
 * an effect holds the done status for a moment, resets it to idle and only then calls `onSent`. A
 * failure keeps the addresses, so the same list can be sent again.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { captureException } from '../../../model/utils/captureException';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { isMemberLimitError } from '../../data/members/memberLimitNotification';
import { isConnectionError, RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncAddWorkspaceMembers } from '../../data/workspaces/useSyncAddWorkspaceMembers';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** How long "Sent!" is shown before the next tab, in milliseconds. */
const SENT_DURATION_MS = 2000;

/**
 * The specific causes are tested first. The last line is the fallback for whatever neither check
 * recognizes.
 */
function describeError(error: unknown): ReactNode {
  if (isMemberLimitError(error)) {
    return (
      <>
        <FormattedMessage
          id="OnboardingAddTeammatesTab.error-add-max-members"
          values={{ maxMembers: Number(error.payload?.max_members) }}
        />
        <br />
        <FormattedMessage id="OnboardingAddTeammatesTab.contact-support" />
      </>
    );
  }
  if (isConnectionError(error)) return <RequestErrorMessage error={error} />;
  return <FormattedMessage id="OnboardingAddTeammatesTab.error" />;
}

/** Invites the entered e-mail addresses to the workspace. `onSent` is called a moment later, unless `isQuick`. */
export function useInvitations(workspaceId: string | null, onSent: () => void, { isQuick = false } = {}) {
  const analytics = useAnalytics();
  // A hook has to be called on every render, so this one also runs while there is no workspace
  // yet.
  const addMembers = useSyncAddWorkspaceMembers(workspaceId ?? '');
  const [emails, setEmails] = useState<readonly string[]>([]);
  const [text, setText] = useState('');
  const [status, setStatus] = useState<'idle' | 'loading' | 'done' | 'error'>('idle');
  const [errorMessage, setErrorMessage] = useState<ReactNode>(null);
  const [invitedMembers, setInvitedMembers] = useState<readonly string[]>([]);
  // A ref changes at once, while `status` keeps its old value until the next render. Two calls of
  // `send` in the same render would both see "idle", and the second would invite everybody twice.
  const isRunning = useRef(false);

  async function invite(): Promise<void> {
    isRunning.current = true;
    setStatus('loading');
    try {
      const permission = WorkspacePermissionLevel.MEMBER;
      const members = await addMembers(emails.map((memberEmail) => ({ memberEmail, permission })));
      // The result is keyed by user, so its keys are kept and its values dropped.
      setInvitedMembers(Object.keys(members));
      analytics?.track('ob_space_member_invites_submitted', { extra_double1: emails.length });
      setStatus('done');
    } catch (error) {
      captureException(error);
      setErrorMessage(describeError(error));
      setStatus('error');
    } finally {
      isRunning.current = false;
    }
  }

  // The effect below depends on `goOn`. If its identity changed with each render, each render
  // would restart the timer.
  const goOn = useStableCallback(onSent);
  useEffect(() => {
    if (status !== 'done') return;
    const timer = setTimeout(
      () => {
        setStatus('idle');
        goOn();
      },
      isQuick ? 0 : SENT_DURATION_MS,
    );
    // Runs on unmounting too, so `onSent` isn't called for a step that is gone.
    return () => clearTimeout(timer);
  }, [status, goOn, isQuick]);

  return {
    emails,
    setEmails,
    setText(newText: string): void {
      setText(newText);
      // Editing the text withdraws the error. Any other status stays, so typing can't interrupt a
      // running request or cut "Sent!" short.
      if (status === 'error') setStatus('idle');
    },
    /** Public user IDs. */
    invitedMembers,
    canSend: text.trim() !== '' || emails.length > 0,
    isSending: status === 'loading',
    isSent: status === 'done',
    errorMessage: status === 'error' && errorMessage,
    send(): void {
      // The second check covers the time while "Sent!" is shown, when the ref is already false but
      // the addresses are still there.
      if (isRunning.current || status === 'done') return;
      // Leaving the field has turned a valid address into a chip, so any remaining text is invalid.
      if (text.trim() !== '') {
        setErrorMessage(<FormattedMessage id="_.errors.invalid-email" />);
        setStatus('error');
      } else if (emails.length > 0) void invite();
    },
  };
}
