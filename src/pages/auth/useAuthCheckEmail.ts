/*
 * Keeps the latest address together with the outcome of its check. `checkEmail` first stores the
 * address as loading, and `settle` later accepts a result only while that address is still
 * current. A failed request is reported and becomes a status, so callers read the state instead of
 * catching an error.
 */
import { useCallback, useState } from 'react';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';
import { AuthCheckEmailStatus, getAuthCheckEmailStatusFromError } from './AuthCheckEmailStatus';
import { useAuthService } from './useAuthService';

interface CheckEmailState {
  email: string | null;
  status: AuthCheckEmailStatus;
  mustUseCaptcha: boolean;
}

/** Checks whether an e-mail address has an account. Responses for an earlier address are ignored. */
export function useAuthCheckEmail() {
  const auth = useAuthService();
  const [state, setState] = useState<CheckEmailState>({
    email: null,
    status: AuthCheckEmailStatus.NONE,
    mustUseCaptcha: false,
  });

  const checkEmail = useCallback(
    async (email: string) => {
      // The updater compares against the state at the time of the response, not the state of the
      // render that started the check.
      const settle = (status: AuthCheckEmailStatus, mustUseCaptcha = false) =>
        setState((current) => (current.email === email ? { email, status, mustUseCaptcha } : current));

      setState({ email, status: AuthCheckEmailStatus.LOADING, mustUseCaptcha: false });
      VelmoErrorReporter.addBreadcrumb({ message: 'checkEmail', category: 'auth', level: 'info' });
      try {
        const { isUserExists, mustUseCaptcha } = await auth.checkEmail(email);
        const { USER_EXIST, USER_DOES_NOT_EXIST } = AuthCheckEmailStatus;
        settle(isUserExists ? USER_EXIST : USER_DOES_NOT_EXIST, mustUseCaptcha);
      } catch (error) {
        VelmoErrorReporter.captureException(error);
        // Without a reply, `mustUseCaptcha` falls back to false.
        settle(getAuthCheckEmailStatusFromError(error));
      }
    },
    [auth],
  );

  return {
    checkEmail,
    checkEmailEmail: state.email,
    checkEmailStatus: state.status,
    mustUseCaptcha: state.mustUseCaptcha,
  };
}
