/*
 * Reuses the label picker with no task: selection is off, the list of task labels is empty, and
 * only the label changes of its result are used.
 */
import { useSyncUpdateLabels } from '../../data/labels/useSyncUpdateLabels';
import { EditModalStatus } from './EditModalStatus';
import { TaskLabelsTooltip } from './TaskLabelsTooltip';

interface EditModalProps {
  status: EditModalStatus;
  close: () => void;
}

/** Creates, edits and deletes labels without assigning them to a task. */
export function EditModal({ status, close }: EditModalProps) {
  const updateLabels = useSyncUpdateLabels();
  return (
    <TaskLabelsTooltip
      shouldDisallowSelection
      initialTab={status === EditModalStatus.CREATE ? 'LABEL_EDIT_OR_CREATION' : 'LIST'}
      taskLabelsIds={[]}
      updateTaskLabels={({ labelsUpdates }) => {
        // Saving without a change yields an empty list, which must not cause a store update.
        if (labelsUpdates.length > 0) updateLabels(labelsUpdates);
      }}
      closeEditLabelsModal={close}
    />
  );
}
