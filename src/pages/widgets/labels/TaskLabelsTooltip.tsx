import { difference } from 'es-toolkit';
import { useState } from 'react';
import { useSyncLabels } from '../../data/labels/useSyncLabels';
import { getChangedLabels } from './LabelModelView';
import {
  type TaskLabelsResult,
  TaskLabelsTooltipContent,
  type TaskLabelsTooltipContentProps,
} from './TaskLabelsTooltipContent';

interface TaskLabelsTooltipProps
  extends Pick<
    TaskLabelsTooltipContentProps,
    | 'initialMixedSelectionLabels'
    | 'initialTab'
    | 'isEditable'
    | 'isSeparateWindow'
    | 'shouldDisallowSelection'
  > {
  /** The tasks' current labels. Changes that arrive while the picker is open are preserved on save. */
  taskLabelsIds: Iterable<string>;
  /** `labelsUpdates` contains only the labels that were created or changed. */
  updateTaskLabels: (result: TaskLabelsResult) => void;
  closeEditLabelsModal: () => void;
}

/** The label picker, working on a snapshot of the user's labels taken when it opens. */
export function TaskLabelsTooltip({
  taskLabelsIds,
  updateTaskLabels,
  closeEditLabelsModal,
  ...contentProps
}: TaskLabelsTooltipProps) {
  const [labels] = useState(useSyncLabels());
  const [initialIds] = useState(() => [...taskLabelsIds]);
  return (
    <TaskLabelsTooltipContent
      {...contentProps}
      initialLabels={labels}
      initialTaskLabelsIds={initialIds}
      onSaveClick={(result) => {
        updateTaskLabels({
          ...mergeSelection(result, initialIds, [...taskLabelsIds]),
          labelsUpdates: getChangedLabels(result.labelsUpdates, labels),
        });
        closeEditLabelsModal();
      }}
      onCancelClick={closeEditLabelsModal}
    />
  );
}

/**
 * Merges the picker's selection with labels that were added or removed elsewhere while it was open. Added
 * labels are marked as mixed, so they stay only on the tasks that already have them.
 */
function mergeSelection(
  { taskLabels, mixedSelectionLabels }: TaskLabelsResult,
  initialIds: readonly string[],
  currentIds: readonly string[],
) {
  const added = difference(currentIds, [...initialIds, ...taskLabels]);
  const removed = difference(initialIds, currentIds);
  return {
    taskLabels: [...difference(taskLabels, removed), ...added],
    mixedSelectionLabels: new Set([...mixedSelectionLabels, ...added]),
  };
}
