import { useCallback, useRef } from 'react';
import { useAuthService } from './useAuthService';

/** Returns a function that resends unsaved changes to the user's details, unless a retry is in flight. */
export function useAuthRetryUpdateUserDetails(): () => void {
  const auth = useAuthService();
  const isRunning = useRef(false);
  return useCallback(() => {
    if (isRunning.current) return;
    isRunning.current = true;
    const handleEnd = () => {
      isRunning.current = false;
    };
    // A failure is reported through `useAuthUpdateUserDetailsStatus`.
    auth.retryUpdateUserDetails().then(handleEnd, handleEnd);
  }, [auth]);
}
