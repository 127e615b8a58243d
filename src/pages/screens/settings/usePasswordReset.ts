import { useI18n } from '../../../i18n/useI18n';
import { useAuth } from '../../auth/useAuth';
import { AuthForgotPasswordStatus } from '../../auth/useAuthForgotPassword';

/** Asks for the e-mail that lets the signed-in user choose a new password, and says how that goes. */
export function usePasswordReset() {
  const { formatMessage } = useI18n();
  const { userEmail, forgotPassword, forgotPasswordStatus: status } = useAuth();
  const hasFailed = status === AuthForgotPasswordStatus.NETWORK_ERROR;
  return {
    send: () => forgotPassword(userEmail),
    isSending: status === AuthForgotPasswordStatus.LOADING,
    /** Takes the place of the action once the e-mail is sent. */
    confirmation:
      status === AuthForgotPasswordStatus.SUCCESS
        ? formatMessage('SettingsMenuResetPasswordTab.instructions', { newLine: ' ' })
        : null,
    action: formatMessage(hasFailed ? '_.buttons.tryAgain' : '_.settingsMenu.resetPassword'),
    explanation: formatMessage(
      hasFailed ? 'SettingsMenuResetPasswordTab.info.error' : 'SettingsMenuResetPasswordTab.info.other',
    ),
    /** Ends the explanation. */
    email: hasFailed ? '' : userEmail,
  };
}
