import { useState } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { confirmOpenSubItems } from '../../data/cards/confirmOpenSubItems';
import { useSyncContext } from '../../data/store/SyncContext';
import { usePendingWrite } from '../../kit/hooks/usePendingWrite';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { type ChangeTaskStatus, needsConfirmation } from '../subTasks/useChangeTaskStatus';

/** Milliseconds for the button's animation to play before the task is completed. */
const CHECK_DELAY = 900;

/** Shows the task as completed immediately, but calls `onChange` only after `CHECK_DELAY`. */
export function useDelayedStatus({ id, status }: TaskRecord, onChange: ChangeTaskStatus) {
  const client = useSyncContext();
  const change = useStableCallback(onChange);
  const pending = usePendingWrite();
  const [isChecking, setIsChecking] = useState(false);

  const toggle = async () => {
    if (status === TaskStatus.CHECKED) {
      pending.flush();
      return change(id, TaskStatus.UNCHECKED);
    }
    const isConfirmed = needsConfirmation(client, id, TaskStatus.CHECKED);
    if (isConfirmed && !isChecking && !(await confirmOpenSubItems())) return;
    setIsChecking(true);
    pending.schedule(() => {
      // Show the stored status again, whether or not `onChange` applies the change.
      setIsChecking(false);
      // Completing a task that was archived during the delay would restore it.
      const isStillOpen = client.read().task.get(id)?.status === TaskStatus.UNCHECKED;
      if (isStillOpen) change(id, TaskStatus.CHECKED, { isConfirmed });
    }, CHECK_DELAY);
  };
  return { status: isChecking ? TaskStatus.CHECKED : status, toggle };
}
