import { useEffect, useMemo, useState } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';

interface BatchState {
  readonly isBatchMode: boolean;
  readonly batchSelections: ReadonlySet<string>;
}

const OFF: BatchState = { isBatchMode: false, batchSelections: new Set() };

export type BatchSelections = ReturnType<typeof useBatchSelections>;

/** Ends batch mode if none of the selected tasks is shown any more. */
function deselectHidden(state: BatchState, groups: TaskGroups): BatchState {
  const { batchSelections: selected } = state;
  if (selected.size === 0) return state;
  const shown = new Set<string>();
  for (const [, tasks] of groups) for (const { id } of tasks) if (selected.has(id)) shown.add(id);
  if (shown.size === selected.size) return state;
  return shown.size === 0 ? OFF : { ...state, batchSelections: shown };
}

/**
 * Holds the batch mode, in which a click selects a task instead of opening it, and the selected task IDs. A task that
 * leaves the view is deselected, so that no action changes or deletes tasks that the user doesn't see.
 */
export function useBatchSelections(groups: TaskGroups) {
  const analytics = useAnalytics();
  const [stored, setState] = useState(OFF);
  const state = useMemo(() => deselectHidden(stored, groups), [stored, groups]);
  if (state !== stored) setState(state);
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
    }),
    [],
  );
  return { ...state, ...changes };
}
