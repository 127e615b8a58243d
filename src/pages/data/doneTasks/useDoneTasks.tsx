import { useCallback, useRef } from 'react';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { captureException } from '../../../model/utils/captureException';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { type FetchPage, usePagedList } from '../rest/usePagedList';
import { useSyncConnectivityContext } from '../store/SyncConnectivityContext';
import { useSyncDeleteAllDoneTasks } from './useSyncDeleteAllDoneTasks';
import { useSyncFetchDoneTasks } from './useSyncFetchDoneTasks';
import { useSyncRestoreDoneTask } from './useSyncRestoreDoneTask';

/** Loads the archived tasks page by page, newest first. They are only on the service, not in the store. */
export function useDoneTasks() {
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const fetchDoneTasks = useSyncFetchDoneTasks();
  const restore = useSyncRestoreDoneTask();
  const deleteAll = useSyncDeleteAllDoneTasks();
  /** How many tasks the service sends at once. */
  const pageSize = useRef(1);
  const { change, ...list } = usePagedList(
    useCallback<FetchPage<TaskRecord>>(
      // The service numbers these pages, so the position in the list is a page number and not a date.
      async ({ before: page = 0 }, signal) => {
        const { doneTasks, isLastPage } = await fetchDoneTasks(page, signal);
        pageSize.current = Math.max(pageSize.current, doneTasks.length);
        return { data: doneTasks, is_last_page: isLastPage || doneTasks.length === 0, next: page + 1 };
      },
      [fetchDoneTasks],
    ),
  );

  /** Rejects if the task couldn't be restored. */
  const restoreTask = useCallback(
    async (taskId: string) => {
      try {
        await restore(taskId);
      } catch (error) {
        captureException(error);
        toasts.set({ ...errorNotification(), yieldsToNext: true });
        throw error;
      }
      connectivity.forceSync();
      change(({ data, oldest = 0 }) => {
        const remaining = data.filter(({ id }) => id !== taskId);
        // The later tasks move up by one, and the first of them into a page that has been loaded already.
        const firstIncomplete = Math.floor(remaining.length / pageSize.current);
        return { data: remaining, oldest: Math.min(oldest, firstIncomplete) };
      });
    },
    [restore, toasts, connectivity, change],
  );

  const deleteAllDoneTasks = useCallback(async () => {
    await deleteAll();
    // This also aborts a running request, whose response would bring the deleted tasks back.
    change(() => ({ data: [], status: 'idle', isComplete: true }));
  }, [deleteAll, change]);

  return { ...list, restoreTask, deleteAllDoneTasks };
}
