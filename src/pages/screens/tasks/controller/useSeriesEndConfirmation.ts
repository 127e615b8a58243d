import type { SeriesEndCause } from '../../../data/reminders/ConfirmSeriesEndModal';
import { confirmSeriesEnd } from '../../../data/reminders/confirmSeriesEnd';
import { useSyncContext } from '../../../data/store/SyncContext';
import { isTaskRecurring } from '../../../data/tasks/taskPredicates';

export type ConfirmSeriesEnd = (cause: SeriesEndCause, write: () => void) => Promise<void>;

/** Holds back a change of the selection until the user agrees that its recurring tasks stop repeating. */
export function useSeriesEndConfirmation(batchSelections: ReadonlySet<string>): ConfirmSeriesEnd {
  const { read } = useSyncContext();
  return async (cause, write) => {
    const isAnyRecurring = [...batchSelections].some((id) => {
      const task = read().task.get(id);
      return task && isTaskRecurring(task, Date.now());
    });
    if (!isAnyRecurring || (await confirmSeriesEnd(cause))) write();
  };
}
