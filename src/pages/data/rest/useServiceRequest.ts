import { useCallback } from 'react';
import { useAuthService } from '../../auth/useAuthService';
import type { AuthToken } from './makeRequest';

/**
 * Binds a request function to the auth token, which is read at call time. This is the default way to call the
 * service; use `useServiceOperation` if the response must be written to the store. `request` must have a
 * stable identity.
 */
export function useServiceRequest<Values extends unknown[], Result>(
  request: (authToken: AuthToken, ...values: Values) => Promise<Result>,
): (...values: Values) => Promise<Result> {
  const auth = useAuthService();
  return useCallback((...values) => request(auth.getAuthToken(), ...values), [auth, request]);
}
