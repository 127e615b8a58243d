import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncAddWorkspaceMembers } from '../../../data/workspaces/useSyncAddWorkspaceMembers';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { Breadcrumbs } from '../../../kit/navigation/Breadcrumbs';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { EmailChipsField } from '../../../widgets/members/EmailChipsField';
import { useStepRequest } from './useStepRequest';
import { WizardStep } from './WizardStep';
import './CreateWorkspaceAddMembers.css';

/** Another click replaces the toast instead of adding one. */
const INVALID_EMAIL_TOAST_ID = 'invalid-email';

interface CreateWorkspaceAddMembersProps {
  workspace: SpaceRecord;
  /** Called when the people were added or the step was skipped. */
  onDone: () => void;
}

export function CreateWorkspaceAddMembers({
  workspace: { id, name },
  onDone,
}: CreateWorkspaceAddMembersProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const addMembers = useSyncAddWorkspaceMembers(id);
  const { isBusy, run } = useStepRequest('WorkspaceManagementAddMembers.error.member-add');
  const [emails, setEmails] = useState<readonly string[]>([]);
  const [hasText, setHasText] = useState(false);
  useEffect(() => {
    analytics?.track('space_member_invite_screen_showed', { extra_str1: id });
  }, [analytics, id]);

  const add = async () => {
    await addMembers(
      emails.map((memberEmail) => ({ memberEmail, permission: WorkspacePermissionLevel.MEMBER })),
    );
    analytics?.track('space_member_invites_submitted', { extra_str1: id });
    onDone();
  };
  const submit = () => {
    // Leaving the field has turned a valid address into a chip, so any remaining text is invalid.
    if (hasText) {
      const message = <FormattedMessage id="_.errors.invalid-email" />;
      toasts.set({ ...briefErrorNotification(message), id: INVALID_EMAIL_TOAST_ID });
    } else void run(add);
  };
  const skip = () => {
    // The second half of a double click would take the focus from the next step's field.
    ignoreDoubleClick();
    onDone();
    analytics?.track('space_member_invites_skipped', { extra_str1: id });
  };
  const count = emails.length;
  return (
    <WizardStep
      intro={
        <Breadcrumbs>
          <Breadcrumbs.Item>
            <bdi data-private="lipsum">{name}</bdi>
          </Breadcrumbs.Item>
        </Breadcrumbs>
      }
      title={formatMessage('CreateWorkspaceWizaedModal.add-members.title')}
      footnote={
        count === 0 ? (
          <ButtonInlineText theme="secondary" onClick={skip}>
            {formatMessage('_.buttons.skip-for-now')}
          </ButtonInlineText>
        ) : (
          <span>
            {formatMessage(
              count === 1
                ? 'WorkspaceManagementAddMembers.email-detected'
                : 'WorkspaceManagementAddMembers.email-detected.plural',
              { count },
            )}
          </span>
        )
      }
      submitButton={
        <ConfirmDialogButton
          type="submit"
          theme="primary"
          size="large"
          disabled={count === 0 && !hasText}
          loading={isBusy}
        >
          {formatMessage('WorkspaceManagementAddMembers.cta-add-to-workspace')}
        </ConfirmDialogButton>
      }
      onSubmit={submit}
    >
      <EmailChipsField
        autoFocus
        className="CreateWorkspaceAddMembers__field"
        showPlaceholderEvenWithValues
        values={emails}
        setValues={setEmails}
        onTextFieldUpdate={(text) => setHasText(text.trim() !== '')}
      />
    </WizardStep>
  );
}
