import { useMemo } from 'react';
import { useAuthService } from './useAuthService';
import { useAuthToken_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from './useAuthToken_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';

/** Gives the token of the moment; a new function after each sign-in and sign-out, so that work which depends on it runs again. */
export function useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO(): () => string | null {
  const auth = useAuthService();
  const token = useAuthToken_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the token decides when the function is a new one.
  return useMemo(() => () => auth.getAuthToken(), [auth, token]);
}
