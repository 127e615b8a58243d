import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { useAuth } from '../../auth/useAuth';
import { CloseButton } from '../../kit/buttons/CloseButton';
import './SessionEndNotice.css';

const MESSAGES: Record<string, MessageId> = {
  [AuthStatusCode.ACCOUNT_REMOVED]: 'SettingsMenuDeleteAccountTab.message.success',
  [AuthStatusCode.EMAIL_CHANGED]: 'AppLogin.notice.emailChanged',
  [AuthStatusCode.PASSWORD_CHANGED]: 'AppLogin.notice.passwordChanged',
};

/** Says why the service has signed the user out. It stays until the user dismisses it or signs in again. */
export function SessionEndNotice() {
  const { formatMessage } = useI18n();
  const { sessionEndReason, dismissSessionEndReason } = useAuth();
  if (sessionEndReason === null) return null;
  return (
    <div className="SessionEndNotice">
      <p role="status">
        <FormattedMessage id={MESSAGES[sessionEndReason] ?? 'AppLogin.notice.sessionEnded'} />
      </p>
      <CloseButton
        size="small"
        aria-label={formatMessage('_.buttons.dismiss')}
        onClick={dismissSessionEndReason}
      />
    </div>
  );
}
