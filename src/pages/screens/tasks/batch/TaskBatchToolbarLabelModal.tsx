import { useSyncTasksLabels } from '../../../data/labels/useSyncTasksLabels';
import { TaskLabelsTooltip } from '../../../widgets/labels/TaskLabelsTooltip';
import type { TaskLabelsResult } from '../../../widgets/labels/TaskLabelsTooltipContent';

interface TaskBatchToolbarLabelModalProps {
  batchSelections: ReadonlySet<string>;
  onSaveClick: (result: TaskLabelsResult) => void;
  onCancelClick: () => void;
}

/** Edits the labels of the selected tasks. A label that only some of the tasks have is shown as mixed. */
export function TaskBatchToolbarLabelModal({
  batchSelections,
  onSaveClick,
  onCancelClick,
}: TaskBatchToolbarLabelModalProps) {
  const { labels, mixedSelectionLabels } = useSyncTasksLabels(batchSelections);
  return (
    <TaskLabelsTooltip
      taskLabelsIds={labels}
      initialMixedSelectionLabels={mixedSelectionLabels}
      updateTaskLabels={onSaveClick}
      closeEditLabelsModal={onCancelClick}
    />
  );
}
