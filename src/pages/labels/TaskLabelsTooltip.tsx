import { useState } from 'react';
import { useSyncLabels } from '../data/hooks/useSyncLabels';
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
  return (
    <TaskLabelsTooltipContent
      {...contentProps}
      initialLabels={labels}
      initialTaskLabelsIds={taskLabelsIds}
      onSaveClick={(result) => {
        updateTaskLabels({ ...result, labelsUpdates: getChangedLabels(result.labelsUpdates, labels) });
        closeEditLabelsModal();
      }}
      onCancelClick={closeEditLabelsModal}
    />
  );
}
