import { useSyncTasksLabels } from '../../../data/labels/useSyncTasksLabels';
import { TaskLabelsTooltip } from '../../../widgets/labels/TaskLabelsTooltip';
import type { TaskLabelsResult } from '../../../widgets/labels/TaskLabelsTooltipContent';

interface TaskBatchToolbarLabelModalProps {
  batchSelections: ReadonlySet<string>;
  onSaveClick: (result: TaskLabelsResult) => void;
  onCancelClick: () => void;
}

/** The labels of the selected tasks; those that only some have show as mixed. */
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
