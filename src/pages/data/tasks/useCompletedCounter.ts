import { useMemo } from 'react';
import { useAuthService } from '../../auth/useAuthService';

/** Adds to the number of tasks that the user has ever completed. */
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
