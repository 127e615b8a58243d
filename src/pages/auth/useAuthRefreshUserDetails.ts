import { useCallback, useRef } from 'react';
import { logErrorBound } from '../../base/logError';
import { useAuthService } from './useAuthService';

/** Milliseconds after a request in which no other is made. */
const THROTTLE_WAIT = 300;

/** Gives a function that reads the user's details from the service again. */
export function useAuthRefreshUserDetails(): () => void {
  const auth = useAuthService();
  const lastTime = useRef(-Infinity);
  return useCallback(() => {
    const now = performance.now();
    if (now - lastTime.current < THROTTLE_WAIT) return;
    lastTime.current = now;
    auth.refreshUserFromServer().catch(logErrorBound('useAuthRefreshUserDetails()', 'debug'));
  }, [auth]);
}
