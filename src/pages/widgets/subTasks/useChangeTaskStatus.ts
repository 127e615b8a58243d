/*
 * Puts a confirmation in front of status changes that would complete a task with unchecked
 * sub-tasks. Once confirmed, or if no question is needed, a completion is announced and the change
 * goes to the caller's `onChange` along with the store client.
 */
import { useI18n } from '../../../i18n/useI18n';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { confirmOpenSubItems } from '../../data/cards/confirmOpenSubItems';
import type { StoreClient } from '../../data/store/StoreClient';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { announce } from '../../kit/utils/announce';

/** Pass `isConfirmed` if the user has already confirmed completing a task with unchecked sub-tasks. */
export type ChangeTaskStatus = (
  taskId: string,
  status: TaskStatus,
  options?: { isConfirmed: boolean },
) => void;

/**
 * Only CHECKED can need confirmation. A task without an entry in the index, or with an empty one,
 * gives false.
 */
export function needsConfirmation(client: StoreClient, taskId: string, status: TaskStatus): boolean {
  return status === TaskStatus.CHECKED && !!client.read().tasksUncheckedSubTasksIds.get(taskId)?.size;
}

/** Wraps `onChange` so that completing a task with unchecked sub-tasks requires confirmation. */
export function useChangeTaskStatus(
  onChange: (taskId: string, status: TaskStatus, client: StoreClient) => void,
): (...change: Parameters<ChangeTaskStatus>) => Promise<void> {
  const { formatMessage } = useI18n();
  const client = useSyncContext();
  const change = useStableCallback(onChange);
  return useStableCallback(async (taskId, status, options) => {
    const mustConfirm = !options?.isConfirmed && needsConfirmation(client, taskId, status);
    // If the user declines, nothing is announced or changed.
    if (mustConfirm && !(await confirmOpenSubItems())) return;
    // Read after the wait, because the task may have been renamed or removed while the question
    // was open. Without a title there is no announcement, but the change still goes ahead.
    const title = client.read().task.get(taskId)?.title;
    if (title && status === TaskStatus.CHECKED) announce(`${formatMessage('_.buttons.completed')}: ${title}`);
    change(taskId, status, client);
  });
}
