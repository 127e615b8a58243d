import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ChipItemV2 } from '../../../kit/chips/ChipItem';
import { EmailChipsField } from '../../../widgets/members/EmailChipsField';
import './WorkspaceManagementInviteEmails.css';

interface WorkspaceManagementInviteEmailsProps {
  inputId: string;
  onInviteClick: (emails: readonly string[]) => void;
}

export function WorkspaceManagementInviteEmails({
  inputId,
  onInviteClick,
}: WorkspaceManagementInviteEmailsProps) {
  const [emails, setEmails] = useState<readonly string[]>([]);
  const invite = () => {
    onInviteClick(emails);
    setEmails([]);
  };
  return (
    <div className="WorkspaceManagementInviteEmails">
      <EmailChipsField
        className="WorkspaceManagementInviteEmails__field"
        inputId={inputId}
        size="md"
        values={emails}
        setValues={setEmails}
        renderChip={(props) => <ChipItemV2 {...props} />}
      />
      <ButtonInlineText theme="action" onClick={invite}>
        <FormattedMessage id="_.sharing.invite" />
      </ButtonInlineText>
    </div>
  );
}
