import { useI18n } from '../../../i18n/useI18n';
import { useAuth } from '../../auth/useAuth';
import { AuthForgotPasswordStatus } from '../../auth/useAuthForgotPassword';

/** Requests a password-reset email for the signed-in user and returns the texts for the request's state. */
export function usePasswordReset() {
  const { formatMessage } = useI18n();
  const { userEmail, forgotPassword, forgotPasswordStatus: status } = useAuth();
  const hasFailed = status === AuthForgotPasswordStatus.NETWORK_ERROR;
  return {
    send: () => forgotPassword(userEmail),
    isSending: status === AuthForgotPasswordStatus.LOADING,
    /** Shown instead of the button once the email is sent. */
    confirmation:
      status === AuthForgotPasswordStatus.SUCCESS
        ? formatMessage('SettingsMenuResetPasswordTab.instructions', { newLine: ' ' })
        : null,
    action: formatMessage(hasFailed ? '_.buttons.tryAgain' : '_.settingsMenu.resetPassword'),
    explanation: formatMessage(
      hasFailed ? 'SettingsMenuResetPasswordTab.info.error' : 'SettingsMenuResetPasswordTab.info.other',
    ),
    /** Shown after `explanation`, as the end of its sentence. */
    email: hasFailed ? '' : userEmail,
  };
}
