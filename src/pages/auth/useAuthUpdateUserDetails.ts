import { useCallback, useMemo, useState } from 'react';
import type { UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import { useAuthService } from './useAuthService';

/** Updates the signed-in user's details optimistically: changes show before the service has saved them. */
export function useAuthUpdateUserDetails() {
  const auth = useAuthService();
  const [runningCount, setRunningCount] = useState(0);

  const updateUserDetails = useCallback(
    (changes: UserDetailsUpdates) => {
      if (!auth.getUserDetails()) return;
      setRunningCount((count) => count + 1);
      const handleEnd = () => setRunningCount((count) => count - 1);
      // The session keeps a failed change for a retry, and `useAuthUpdateUserDetailsStatus` reports it.
      auth.updateUserDetails(changes).then(handleEnd, handleEnd);
    },
    [auth],
  );

  const isRunning = runningCount > 0;
  return useMemo(() => ({ isRunning, updateUserDetails }), [isRunning, updateUserDetails]);
}
