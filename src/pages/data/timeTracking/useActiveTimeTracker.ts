import { useSyncExternalStore } from 'react';
import { useSyncContext } from '../store/SyncContext';
import type { TimeTracker } from './timeTrackerRequests';

/** Returns the user's running tracker, which arrives by sync. The session's copy of the user may be stale. */
export function useActiveTimeTracker(): TimeTracker | null {
  const { onAnyUpdate, getRecords } = useSyncContext();
  const getTracker = () => (getRecords('user').list[0]?.activeTimeTracker ?? null) as TimeTracker | null;
  return useSyncExternalStore(onAnyUpdate, getTracker);
}
