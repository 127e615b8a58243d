import { useState } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncContext } from '../../data/store/SyncContext';
import { usePendingWrite } from '../../kit/hooks/usePendingWrite';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import {
  askForConfirmation,
  type ChangeTaskStatus,
  needsConfirmation,
} from '../subTasks/useChangeTaskStatus';

/** Milliseconds for which the button celebrates before the task moves. */
const CHECK_DELAY = 900;

/** Shows a check at once and hands it on a moment later. */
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
    if (isConfirmed && !isChecking && !(await askForConfirmation())) return;
    setIsChecking(true);
    pending.schedule(() => {
      // From here on the stored status shows again, whatever the view makes of the check.
      setIsChecking(false);
      // Archived meanwhile, the task would come back.
      const isStillOpen = client.read().task.get(id)?.status === TaskStatus.UNCHECKED;
      if (isStillOpen) change(id, TaskStatus.CHECKED, { isConfirmed });
    }, CHECK_DELAY);
  };
  return { status: isChecking ? TaskStatus.CHECKED : status, toggle };
}
