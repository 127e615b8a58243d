import { useRef, useState } from 'react';
import type { TaskStatus } from '../../../model/enums/TaskStatus';

/** Milliseconds that the new checkbox state is visible before the task moves. */
const STATUS_DELAY = 500;

/**
 * Returns the status to display and its setter. With `isDelayed`, the display updates before `report` runs.
 */
export function useDisplayedStatus(
  status: TaskStatus,
  isDelayed: boolean,
  report: (status: TaskStatus) => void,
): [status: TaskStatus, change: (status: TaskStatus) => void] {
  const [pending, setPending] = useState<{ from: TaskStatus; to: TaskStatus }>();
  const changeCount = useRef(0);
  const change = (to: TaskStatus) => {
    if (!isDelayed) return report(to);
    const changeNumber = ++changeCount.current;
    setPending({ from: status, to });
    const finish = () => {
      clearTimeout(timer);
      removeEventListener('pagehide', finish);
      if (changeNumber === changeCount.current) setPending(undefined);
      report(to);
    };
    // The timer is never cancelled, so the change is not lost if the row unmounts. Unloading the page reports
    // the change immediately.
    const timer = setTimeout(finish, STATUS_DELAY);
    addEventListener('pagehide', finish);
  };
  return [pending?.from === status ? pending.to : status, change];
}
