import { useEffect, useMemo, useState } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';

interface BatchState {
  readonly isBatchMode: boolean;
  readonly batchSelections: ReadonlySet<string>;
}

const OFF: BatchState = { isBatchMode: false, batchSelections: new Set() };

export type BatchSelections = ReturnType<typeof useBatchSelections>;

/** Holds the batch mode, in which a click selects a task instead of opening it, and the selected task IDs. */
export function useBatchSelections() {
  const analytics = useAnalytics();
  const [state, setState] = useState(OFF);
  useEffect(() => {
    if (state.isBatchMode) analytics?.track('batch_mode_entered');
  }, [state.isBatchMode, analytics]);

  const changes = useMemo(
    () => ({
      setIsBatch: (isBatchMode: boolean) =>
        setState((old) => (old.isBatchMode === isBatchMode ? old : { ...OFF, isBatchMode })),
      onBatchSelectToggle: (taskId: string) =>
        setState((old) => {
          if (!old.isBatchMode) return old;
          const batchSelections = new Set(old.batchSelections);
          if (!batchSelections.delete(taskId)) batchSelections.add(taskId);
          return { ...old, batchSelections };
        }),
      /** Replaces the selection. An empty selection ends batch mode. */
      keepSelected: (taskIds: readonly string[]) =>
        setState(taskIds.length > 0 ? { isBatchMode: true, batchSelections: new Set(taskIds) } : OFF),
    }),
    [],
  );
  return { ...state, ...changes };
}
