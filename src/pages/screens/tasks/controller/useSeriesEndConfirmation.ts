import { useState } from 'react';
import { useSyncContext } from '../../../data/store/SyncContext';
import { isTaskRecurring } from '../../../data/tasks/taskPredicates';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

export type ConfirmSeriesEnd = (moveToSomeday: () => void) => void;

/** Holds back a move of the selection to Someday until the user agrees that its recurring tasks end. */
export function useSeriesEndConfirmation(batchSelections: ReadonlySet<string>) {
  const { read } = useSyncContext();
  const [pending, setPending] = useState<{ move: () => void } | null>(null);

  const confirmSeriesEnd: ConfirmSeriesEnd = (move) => {
    const isAnyRecurring = [...batchSelections].some((id) => {
      const task = read().task.get(id);
      return task && isTaskRecurring(task, Date.now());
    });
    if (isAnyRecurring) setPending({ move });
    else move();
  };

  return {
    confirmSeriesEnd,
    isSeriesEndPending: pending !== null,
    onSeriesEndCancel: useStableCallback(() => setPending(null)),
    onSeriesEndConfirm: useStableCallback(() => {
      setPending(null);
      pending?.move();
    }),
  };
}
