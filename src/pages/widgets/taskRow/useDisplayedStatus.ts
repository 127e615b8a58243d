import { useRef, useState } from 'react';
import type { TaskStatus } from '../../../model/enums/TaskStatus';

/** Milliseconds for which a tick is seen before the task leaves its place. */
const STATUS_DELAY = 500;

/** A task's status as its checkbox shows it, which with a delay is ahead of what is reported. */
export function useDisplayedStatus(
  status: TaskStatus,
  isDelayed: boolean,
  report: (status: TaskStatus) => void,
): [status: TaskStatus, change: (status: TaskStatus) => void] {
  const [ahead, setAhead] = useState<{ from: TaskStatus; to: TaskStatus }>();
  const presses = useRef(0);
  const change = (to: TaskStatus) => {
    if (!isDelayed) return report(to);
    const press = ++presses.current;
    setAhead({ from: status, to });
    const finish = () => {
      clearTimeout(timer);
      removeEventListener('pagehide', finish);
      if (press === presses.current) setAhead(undefined);
      report(to);
    };
    // Never called off: neither a row that scrolls out of sight nor the page may take the change with it.
    const timer = setTimeout(finish, STATUS_DELAY);
    addEventListener('pagehide', finish);
  };
  return [ahead?.from === status ? ahead.to : status, change];
}
