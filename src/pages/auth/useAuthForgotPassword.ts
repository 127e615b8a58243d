/*
 * Tracks one reset request by its address: loading is stored first, then success or failure,
 * unless another address has replaced it.
 */
import { useCallback, useState } from 'react';
import { useAuthService } from './useAuthService';

export enum AuthForgotPasswordStatus {
  NONE = 0,
  LOADING = 1,
  SUCCESS = 2,
  /** Used for every kind of failure. */
  NETWORK_ERROR = 3,
}

interface ForgotPasswordState {
  email: string | null;
  status: AuthForgotPasswordStatus;
}

/** Requests a password reset e-mail. Responses for an earlier address are ignored. */
export function useAuthForgotPassword() {
  const auth = useAuthService();
  const [state, setState] = useState<ForgotPasswordState>({
    email: null,
    status: AuthForgotPasswordStatus.NONE,
  });

  const forgotPassword = useCallback(
    async (email: string) => {
      // Returns a handler instead of setting the state at once, so `then` can call it when the
      // request settles.
      const settle = (status: AuthForgotPasswordStatus) => () =>
        setState((current) => (current.email === email ? { email, status } : current));

      setState({ email, status: AuthForgotPasswordStatus.LOADING });
      // The second handler turns a rejection into a status, so callers need no `catch`.
      await auth
        .forgotPassword(email)
        .then(settle(AuthForgotPasswordStatus.SUCCESS), settle(AuthForgotPasswordStatus.NETWORK_ERROR));
    },
    [auth],
  );

  return { forgotPassword, forgotPasswordEmail: state.email, forgotPasswordStatus: state.status };
}
