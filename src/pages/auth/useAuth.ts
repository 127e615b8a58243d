import { useContext, useMemo } from 'react';
import { AuthContext } from './AuthContext';
import { useAuthCheckEmail } from './useAuthCheckEmail';
import { useAuthForgotPassword } from './useAuthForgotPassword';

/** The session's state and actions, with the two requests that need no session, whose state is the caller's own. */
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
