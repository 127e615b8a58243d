import { useCallback, useRef } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { captureException } from '../../../model/utils/captureException';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { type FetchPage, usePagedList } from '../rest/usePagedList';
import type { StoreClient } from '../store/StoreClient';
import { useSyncConnectivityContext } from '../store/SyncConnectivityContext';
import { useSyncContext } from '../store/SyncContext';
import { TaskChanges } from '../tasks/TaskChanges';
import { restoreSeries } from '../tasks/uncheckTask';
import { removeRestored } from './doneTaskGroups';
import { useSyncDeleteAllDoneTasks } from './useSyncDeleteAllDoneTasks';
import { useSyncFetchDoneTasks } from './useSyncFetchDoneTasks';
import { useSyncRestoreDoneTask } from './useSyncRestoreDoneTask';

/** Like `restoreSeries`, for an archived task, which is not in the store. */
function restoreArchivedSeries(
  task: TaskRecord,
  { read, update }: Pick<StoreClient, 'read' | 'update'>,
): boolean {
  const store = read();
  const changes = new TaskChanges(store);
  const isRestored = restoreSeries(
    TaskRecord.create({ ...task, status: TaskStatus.CHECKED }),
    changes,
    store,
  );
  const updates = changes.toUpdates();
  if (updates) update(updates);
  return isRestored;
}

/** Loads the archived tasks page by page, newest first. They are only on the service, not in the store. */
export function useDoneTasks() {
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const fetchDoneTasks = useSyncFetchDoneTasks();
  const restore = useSyncRestoreDoneTask();
  const deleteAll = useSyncDeleteAllDoneTasks();
  /** How many tasks the service sends at once. */
  const pageSize = useRef(1);
  const client = useSyncContext();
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

  const doneTasks = useRef(list.data);
  doneTasks.current = list.data;

  /** Rejects if the task couldn't be restored. */
  const restoreTask = useCallback(
    async (taskId: string) => {
      try {
        const task = doneTasks.current.find(({ id }) => id === taskId);
        if (!task || !restoreArchivedSeries(task, client)) await restore(taskId);
      } catch (error) {
        captureException(error);
        toasts.set({ ...errorNotification(), yieldsToNext: true });
        throw error;
      }
      connectivity.forceSync();
      change(({ data, oldest = 0 }) => {
        const remaining = removeRestored(data, taskId);
        // The later tasks move up, and the first of them into a page that has been loaded already.
        const firstIncomplete = Math.floor(remaining.length / pageSize.current);
        return { data: remaining, oldest: Math.min(oldest, firstIncomplete) };
      });
    },
    [restore, toasts, connectivity, change, client],
  );

  const deleteAllDoneTasks = useCallback(async () => {
    await deleteAll();
    // This also aborts a running request, whose response would bring the deleted tasks back.
    change(() => ({ data: [], status: 'idle', isComplete: true }));
  }, [deleteAll, change]);

  return { ...list, restoreTask, deleteAllDoneTasks };
}
