import { useEffect, useState } from 'react';
import { useAuthService } from './useAuthService';

/**
 * Returns a function that reads the current token. The function gets a new identity after each sign-in and
 * sign-out, so that effects that depend on it run again.
 */
export function useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO(): () => string | null {
  const auth = useAuthService();
  const [getToken, setGetToken] = useState(() => () => auth.getAuthToken());
  useEffect(() => {
    const renew = () => setGetToken(() => () => auth.getAuthToken());
    const unsubscribers = [auth.subscribe('loggedIn', renew), auth.subscribe('loggedOut', renew)];
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
    };
  }, [auth]);
  return getToken;
}
