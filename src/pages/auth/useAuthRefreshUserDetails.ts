import { useCallback, useRef } from 'react';
import { logErrorBound } from '../../base/logError';
import { useAuthService } from './useAuthService';

/** The minimum time between two requests, in milliseconds. */
const THROTTLE_WAIT = 300;

/** Returns a throttled function that reloads the user's details from the service. */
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
