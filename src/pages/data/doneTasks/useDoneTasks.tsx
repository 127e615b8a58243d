import { uniqBy } from 'es-toolkit';
import { useCallback, useEffect, useState } from 'react';
import { PromiseStatus } from '../../../model/enums/PromiseStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { captureException } from '../../../model/utils/captureException';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useSyncConnectivityContext } from '../store/SyncConnectivityContext';
import { useSyncDeleteAllDoneTasks } from './useSyncDeleteAllDoneTasks';
import { useSyncFetchDoneTasks } from './useSyncFetchDoneTasks';
import { useSyncRestoreDoneTask } from './useSyncRestoreDoneTask';

interface State {
  readonly doneTasks: readonly TaskRecord[];
  /** The next page to request. */
  readonly page: number;
  /** How many tasks the service sends at once. */
  readonly pageSize: number;
  /** NONE while there are more pages, and RESOLVED after the last one. */
  readonly status: PromiseStatus;
  /** Why the last page couldn't be loaded. */
  readonly error?: unknown;
}

const INITIAL_STATE: State = { doneTasks: [], page: 0, pageSize: 0, status: PromiseStatus.PENDING };

/** Loads the archived tasks page by page, newest first. They are only on the service, not in the store. */
export function useDoneTasks() {
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const fetchPage = useSyncFetchDoneTasks();
  const restore = useSyncRestoreDoneTask();
  const deleteAll = useSyncDeleteAllDoneTasks();
  const [state, setState] = useState(INITIAL_STATE);
  const { doneTasks, page, status, error } = state;

  useEffect(() => {
    if (status !== PromiseStatus.PENDING) return;
    const controller = new AbortController();
    const load = async () => {
      const received = await fetchPage(page, controller.signal);
      // A response that arrives after "Delete all" would bring the deleted tasks back.
      controller.signal.throwIfAborted();
      const isLast = received.isLastPage || received.doneTasks.length === 0;
      setState((current) => ({
        doneTasks: uniqBy([...current.doneTasks, ...received.doneTasks], ({ id }) => id),
        page: page + 1,
        pageSize: Math.max(current.pageSize, received.doneTasks.length),
        status: isLast ? PromiseStatus.RESOLVED : PromiseStatus.NONE,
      }));
    };
    load().catch((error) => {
      if (controller.signal.aborted) return;
      captureException(error);
      setState((current) => ({ ...current, status: PromiseStatus.REJECTED, error }));
    });
    return () => controller.abort();
  }, [status, page, fetchPage]);

  const next = useCallback(
    () =>
      setState((current) =>
        current.status === PromiseStatus.NONE ? { ...current, status: PromiseStatus.PENDING } : current,
      ),
    [],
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
      setState((current) => {
        const remaining = current.doneTasks.filter(({ id }) => id !== taskId);
        // The later tasks move up by one, and the first of them into a page that has been loaded already.
        const firstIncomplete = Math.floor(remaining.length / Math.max(current.pageSize, 1));
        return { ...current, doneTasks: remaining, page: Math.min(current.page, firstIncomplete) };
      });
    },
    [restore, toasts, connectivity],
  );

  const deleteAllDoneTasks = useCallback(async () => {
    await deleteAll();
    setState({ ...INITIAL_STATE, status: PromiseStatus.RESOLVED });
  }, [deleteAll]);

  return { status, error, doneTasks, next, restoreTask, deleteAllDoneTasks };
}
