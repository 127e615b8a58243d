import { useMemo } from 'react';
import { useAuthService } from '../../auth/useAuthService';

/** Increments the user's lifetime count of completed tasks. */
export function useCompletedCounter(): { incrementCounter(count: number): void } {
  const auth = useAuthService();
  return useMemo(
    () => ({
      incrementCounter(count) {
        const details = auth.getUserDetails();
        if (details) auth.updateCompletedCounter((details.completedCounter ?? 0) + count);
      },
    }),
    [auth],
  );
}
