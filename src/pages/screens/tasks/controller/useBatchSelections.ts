import { useEffect, useMemo, useState } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';

interface BatchState {
  readonly isBatchMode: boolean;
  readonly batchSelections: ReadonlySet<string>;
}

const OFF: BatchState = { isBatchMode: false, batchSelections: new Set() };

export type BatchSelections = ReturnType<typeof useBatchSelections>;

/** An empty selection ends batch mode. */
function createState(taskIds: readonly string[]): BatchState {
  return taskIds.length > 0 ? { isBatchMode: true, batchSelections: new Set(taskIds) } : OFF;
}

function getShownIds({ batchSelections }: BatchState, groups: TaskGroups): string[] {
  if (batchSelections.size === 0) return [];
  const shown = new Set(groups.flatMap(([, tasks]) => tasks.map(({ id }) => id)));
  return [...batchSelections].filter((id) => shown.has(id));
}

/**
 * Holds the batch mode, in which a click selects a task instead of opening it, and the selected task IDs. A task that
 * leaves the view is deselected, so that no action changes or deletes tasks that the user doesn't see.
 */
export function useBatchSelections(groups: TaskGroups) {
  const analytics = useAnalytics();
  const [stored, setState] = useState(OFF);
  const shownIds = getShownIds(stored, groups);
  const state = shownIds.length < stored.batchSelections.size ? createState(shownIds) : stored;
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
      /** Replaces the selection. */
      keepSelected: (taskIds: readonly string[]) => setState(createState(taskIds)),
    }),
    [],
  );
  return { ...state, ...changes };
}
