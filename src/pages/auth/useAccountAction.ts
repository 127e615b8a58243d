import { useRef, useState } from 'react';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import { useStableCallback } from '../kit/hooks/useStableCallback';
import { AuthPageNetworkErrorStatus } from './AuthPageNetworkErrorStatus';
import { useAuth } from './useAuth';

interface AccountActionState<Action> {
  /** Whose it is. */
  userEmail: string;
  /** The last one that was started. */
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

/** Runs one change of the signed-in user's account at a time, and tells how it went; never to the next user. */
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
