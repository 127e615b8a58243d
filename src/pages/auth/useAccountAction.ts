import { useRef, useState } from 'react';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import { useStableCallback } from '../kit/hooks/useStableCallback';
import { AuthPageNetworkErrorStatus } from './AuthPageNetworkErrorStatus';
import { useAuth } from './useAuth';

interface AccountActionState<Action> {
  /** The user that this state belongs to. */
  userEmail: string;
  /** The most recently started action. */
  action: Action | null;
  isLoading: boolean;
  error: AuthPageNetworkErrorStatus;
}

const IDLE = { action: null, isLoading: false, error: AuthPageNetworkErrorStatus.NONE };

function toErrorStatus(error: unknown): AuthPageNetworkErrorStatus {
  return VelmoAuthError.isVelmoAuthError(error) && error.code === AuthStatusCode.NETWORK_UNAVAILABLE
    ? AuthPageNetworkErrorStatus.NETWORK_UNAVAILABLE
    : AuthPageNetworkErrorStatus.UNKNOWN;
}

/**
 * Runs one account request at a time and tracks its state. The state is reset when the user changes, and late
 * responses for the previous user are ignored.
 */
export function useAccountAction<Action extends string>() {
  const { userEmail } = useAuth();
  const [state, setState] = useState<AccountActionState<Action>>({ ...IDLE, userEmail });
  if (state.userEmail !== userEmail) setState({ ...IDLE, userEmail });
  const busyUser = useRef<string>(null);

  const run = useStableCallback(async (action: Action, request: () => Promise<void>) => {
    if (!userEmail || busyUser.current === userEmail) return;
    busyUser.current = userEmail;
    setState({ ...IDLE, userEmail, action, isLoading: true });
    const error = await request().then(() => AuthPageNetworkErrorStatus.NONE, toErrorStatus);
    if (busyUser.current === userEmail) busyUser.current = null;
    setState((current) =>
      current.userEmail === userEmail ? { ...current, isLoading: false, error } : current,
    );
  });
  return { ...state, run };
}
