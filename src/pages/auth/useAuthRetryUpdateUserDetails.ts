import { useCallback, useRef } from 'react';
import { useAuthService } from './useAuthService';

/** Gives a function that sends the waiting changes of the user's details again, unless it is just doing so. */
export function useAuthRetryUpdateUserDetails(): () => void {
  const auth = useAuthService();
  const isRunning = useRef(false);
  return useCallback(() => {
    if (isRunning.current) return;
    isRunning.current = true;
    const handleEnd = () => {
      isRunning.current = false;
    };
    // The status tells of a failure.
    auth.retryUpdateUserDetails().then(handleEnd, handleEnd);
  }, [auth]);
}
