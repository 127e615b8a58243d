import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { StoreClient } from '../../data/store/StoreClient';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { openModal } from '../../kit/modals/openModal';

/** `isConfirmed`: the caller has asked about open sub-tasks itself. */
export type ChangeTaskStatus = (
  taskId: string,
  status: TaskStatus,
  options?: { isConfirmed: boolean },
) => void;

export function needsConfirmation(client: StoreClient, taskId: string, status: TaskStatus): boolean {
  return status === TaskStatus.CHECKED && !!client.read().tasksUncheckedSubTasksIds.get(taskId)?.size;
}

export async function askForConfirmation(): Promise<boolean> {
  const { ConfirmCardCheckedModal } = await import('./ConfirmCardCheckedModal');
  return (await openModal(ConfirmCardCheckedModal)) === true;
}

/** Hands on a change of status; before a task with open sub-tasks is checked, it asks. */
export function useChangeTaskStatus(
  onChange: (taskId: string, status: TaskStatus, client: StoreClient) => void,
): (...change: Parameters<ChangeTaskStatus>) => Promise<void> {
  const client = useSyncContext();
  const change = useStableCallback(onChange);
  return useStableCallback(async (taskId, status, options) => {
    const isAsked = !options?.isConfirmed && needsConfirmation(client, taskId, status);
    if (!isAsked || (await askForConfirmation())) change(taskId, status, client);
  });
}
