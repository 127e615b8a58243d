import { useContext, useEffect, useRef } from 'react';
import { LeaveGuardsContext } from './LeaveGuards';

/** While `isAsking` is set, a navigation waits. It would remove the question and undo what the user has just done. */
export function useLeaveAfterAnswer(isAsking: boolean): void {
  const leaveGuards = useContext(LeaveGuardsContext);
  const waitingLeave = useRef<(() => void) | null>(null);
  useEffect(() => {
    if (!isAsking) {
      waitingLeave.current?.();
      waitingLeave.current = null;
      return;
    }
    return leaveGuards?.add((leave) => {
      waitingLeave.current = leave;
      return true;
    });
  }, [isAsking, leaveGuards]);
}
