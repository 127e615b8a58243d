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
  /** As they are now: what changes in them while the picker is open is kept on saving. */
  taskLabelsIds: Iterable<string>;
  /** Gets only the labels that were made or changed. */
  updateTaskLabels: (result: TaskLabelsResult) => void;
  closeEditLabelsModal: () => void;
}

/** The picker over the user's labels as they are when it opens. */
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

/** The picker's choice with what the tasks got and lost elsewhere. A gain stays with the tasks that have it. */
function mergeSelection(
  { taskLabels, mixedSelectionLabels }: TaskLabelsResult,
  initialIds: readonly string[],
  currentIds: readonly string[],
) {
  const gained = difference(currentIds, [...initialIds, ...taskLabels]);
  const lost = difference(initialIds, currentIds);
  return {
    taskLabels: [...difference(taskLabels, lost), ...gained],
    mixedSelectionLabels: new Set([...mixedSelectionLabels, ...gained]),
  };
}
