import { useContext, useEffect, useRef } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { useIsBackdropModalOpen } from './BackdropModalContext';
import { LeaveGuardsContext } from './LeaveGuards';

/**
 * Lets the content of a dialog ask the user before a navigation removes it. `refuse` returns false if nothing would be
 * lost, and otherwise shows the question.
 *
 * Call the returned function when the user has decided. It returns the navigation that has been waiting for that, if any,
 * for the caller to run or to drop.
 */
export function useLeaveGuard(refuse: () => boolean): () => (() => void) | null {
  const leaveGuards = useContext(LeaveGuardsContext);
  const isDialogOpen = useIsBackdropModalOpen();
  const waitingLeave = useRef<(() => void) | null>(null);
  const guard = useStableCallback((leave: () => void) => {
    if (!isDialogOpen() || !refuse()) return false;
    waitingLeave.current = leave;
    return true;
  });
  useEffect(() => leaveGuards?.add(guard), [leaveGuards, guard]);
  return () => {
    const { current: leave } = waitingLeave;
    waitingLeave.current = null;
    return leave;
  };
}
