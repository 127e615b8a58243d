import { useEffect, useState } from 'react';
import { useAuthService } from './useAuthService';

/** Gives the token of the moment; a new function after each sign-in and sign-out, so that work which depends on it runs again. */
export function useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO(): () => string | null {
  const auth = useAuthService();
  const [getToken, setGetToken] = useState(() => () => auth.getAuthToken());
  useEffect(() => {
    const renew = () => setGetToken(() => () => auth.getAuthToken());
    const releases = [auth.subscribe('loggedIn', renew), auth.subscribe('loggedOut', renew)];
    return () => {
      for (const release of releases) release();
    };
  }, [auth]);
  return getToken;
}
