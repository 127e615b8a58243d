import { useContext, useMemo } from 'react';
import { AuthContext } from './AuthContext';
import { useAuthCheckEmail } from './useAuthCheckEmail';
import { useAuthForgotPassword } from './useAuthForgotPassword';

/**
 * Returns the session's state and actions, plus `checkEmail` and `forgotPassword`, whose state is local to
 * the calling component. Re-renders on every session change; prefer `useAuthUserDetailsSelector` when only a
 * few fields of the user are needed.
 */
export function useAuth() {
  const context = useContext(AuthContext);
  if (!context) throw new Error('useAuth: AuthContext unset');
  const { checkEmail, checkEmailEmail, checkEmailStatus, mustUseCaptcha } = useAuthCheckEmail();
  const { forgotPassword, forgotPasswordEmail, forgotPasswordStatus } = useAuthForgotPassword();
  return useMemo(
    () => ({
      ...context,
      checkEmail,
      checkEmailEmail,
      checkEmailStatus,
      mustUseCaptcha,
      forgotPassword,
      forgotPasswordEmail,
      forgotPasswordStatus,
    }),
    [
      context,
      checkEmail,
      checkEmailEmail,
      checkEmailStatus,
      mustUseCaptcha,
      forgotPassword,
      forgotPasswordEmail,
      forgotPasswordStatus,
    ],
  );
}
