/*
 * Lays out the field that collects e-mail addresses as chips, with an "Invite" button next to it.
 * It holds no state: the parent owns the addresses and is also told about the text being typed, so
 * that it can count both as unsaved.
 */
import type { ComponentProps } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ChipItemV2 } from '../../../kit/chips/ChipItem';
import { EmailChipsField } from '../../../widgets/members/EmailChipsField';
import './WorkspaceManagementInviteEmails.css';

interface WorkspaceManagementInviteEmailsProps {
  inputId: string;
  emails: readonly string[];
  /**
   * The type is taken from the field itself, so the parent's setter has to accept whatever the
   * field passes.
   */
  setEmails: ComponentProps<typeof EmailChipsField>['setValues'];
  onTextChange: (text: string) => void;
  /**
   * Receives no addresses, because the parent already has them in emails.
   */
  onInviteClick: () => void;
}

export function WorkspaceManagementInviteEmails({
  inputId,
  emails,
  setEmails,
  onTextChange,
  onInviteClick,
}: WorkspaceManagementInviteEmailsProps) {
  return (
    <div className="WorkspaceManagementInviteEmails">
      <EmailChipsField
        className="WorkspaceManagementInviteEmails__field"
        inputId={inputId}
        size="md"
        values={emails}
        setValues={setEmails}
        onTextFieldUpdate={onTextChange}
        renderChip={(props) => <ChipItemV2 {...props} />}
      />
      <ButtonInlineText theme="action" onClick={onInviteClick}>
        <FormattedMessage id="_.sharing.invite" />
      </ButtonInlineText>
    </div>
  );
}
