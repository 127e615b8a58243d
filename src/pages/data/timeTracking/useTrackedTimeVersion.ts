import { atom, useAtomValue, useSetAtom } from 'jotai';
import { useState } from 'react';
import { syncRequestCountAtom } from '../store/syncRequestCountAtom';
import { useActiveTimeTracker } from './useActiveTimeTracker';

const editCountAtom = atom(0);

/** Returns a function to call after an entry of a timesheet was added, changed or deleted. */
export function useReportTimesheetEdit(): () => void {
  const setEditCount = useSetAtom(editCountAtom);
  return () => setEditCount((count) => count + 1);
}

/**
 * Returns a number that changes when the user has edited a timesheet, when their tracker has stopped, also on another device,
 * and when they ask for a sync. Tracked time isn't synced, so whatever shows it must load it again then.
 */
export function useTrackedTimeVersion(): number {
  const editCount = useAtomValue(editCountAtom);
  const syncRequestCount = useAtomValue(syncRequestCountAtom);
  const runningId = useActiveTimeTracker()?.id;
  const [last, setLast] = useState({ runningId, stopCount: 0 });
  if (runningId !== last.runningId)
    setLast({ runningId, stopCount: last.runningId ? last.stopCount + 1 : last.stopCount });
  return editCount + last.stopCount + syncRequestCount;
}
