import { uniq } from 'es-toolkit';
import { Check, Link } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncWorkspaceInviteUrl } from '../../data/workspaces/useSyncWorkspaceInviteUrl';
import { CopyButtonAsync } from '../../kit/buttons/copy/CopyButtonAsync';
import { EmailChipsField } from '../../widgets/members/EmailChipsField';
import './OnboardingAddTeammatesTab.css';

interface OnboardingAddTeammatesTabProps {
  workspaceId: string;
  values: readonly string[];
  /** Receives an update function, because one paste adds several addresses. */
  onChange: (update: (emails: readonly string[]) => readonly string[]) => void;
  onTextFieldChange: (text: string) => void;
  errorMessage?: ReactNode;
}

/** Collects the e-mail addresses of the user's team, and offers the workspace's invite link. */
export function OnboardingAddTeammatesTab({
  workspaceId,
  values,
  onChange,
  onTextFieldChange,
  errorMessage,
}: OnboardingAddTeammatesTabProps) {
  const { formatMessage } = useI18n();
  const titleId = useId();
  const count = values.length;
  return (
    <section className="OnboardingAddTeammatesTab" aria-labelledby={titleId}>
      <h1 id={titleId}>{formatMessage('OnboardingAddTeammatesTab.header')}</h1>
      <EmailChipsField
        autoFocus
        className="OnboardingAddTeammatesTab__field"
        placeholder={formatMessage('OnboardingAddTeammatesTab.input-placeholder')}
        showPlaceholderEvenWithValues
        values={values}
        setValues={(update) => onChange((emails) => uniq(update(emails).map((email) => email.toLowerCase())))}
        onTextFieldUpdate={onTextFieldChange}
      />
      {errorMessage && (
        <p className="OnboardingAddTeammatesTab__error" role="alert">
          {errorMessage}
        </p>
      )}
      <div className="OnboardingAddTeammatesTab__foot">
        <span role="status">
          {count > 0 &&
            formatMessage(
              count === 1
                ? 'OnboardingAddTeammatesTab.email-detected'
                : 'OnboardingAddTeammatesTab.email-detected.plural',
              { count },
            )}
        </span>
        <InviteLinkButton workspaceId={workspaceId} />
      </div>
    </section>
  );
}

function InviteLinkButton({ workspaceId }: { workspaceId: string }) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const fetchInviteUrl = useSyncWorkspaceInviteUrl();
  const [isCopied, setIsCopied] = useState(false);
  return (
    <CopyButtonAsync
      icon={isCopied ? <Check className="u-small-icon" /> : <Link className="u-small-icon" />}
      label={formatMessage(
        isCopied
          ? 'OnboardingAddTeammatesTab.copy-join-link.success'
          : 'OnboardingAddTeammatesTab.copy-join-link',
      )}
      fetchLink={async () => {
        const url = await fetchInviteUrl(workspaceId);
        analytics?.track('ob_space_member_invite_link_copied');
        return url;
      }}
      onCopied={() => setIsCopied(true)}
    />
  );
}
