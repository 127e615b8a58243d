import { useCallback } from 'react';
import { useAuthService } from '../../auth/useAuthService';
import type { AuthToken } from './makeRequest';

/** Gives a function that makes a request for whoever is signed in when it is called. `request` must stay the same. */
export function useServiceRequest<Values extends unknown[], Answer>(
  request: (authToken: AuthToken, ...values: Values) => Promise<Answer>,
): (...values: Values) => Promise<Answer> {
  const auth = useAuthService();
  return useCallback((...values) => request(auth.getAuthToken(), ...values), [auth, request]);
}
