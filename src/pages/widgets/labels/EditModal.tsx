import { useSyncUpdateLabels } from '../../data/labels/useSyncUpdateLabels';
import { TaskLabelsTooltip } from './TaskLabelsTooltip';

interface EditModalProps {
  /** 1 shows only the form of a new label. */
  status: number;
  close: () => void;
}

/** Makes, edits and deletes labels without a task to put them on. */
export function EditModal({ status, close }: EditModalProps) {
  const updateLabels = useSyncUpdateLabels();
  return (
    <TaskLabelsTooltip
      shouldDisallowSelection
      initialTab={status === 1 ? 'LABEL_EDIT_OR_CREATION' : 'LIST'}
      taskLabelsIds={[]}
      updateTaskLabels={({ labelsUpdates }) => {
        if (labelsUpdates.length > 0) updateLabels(labelsUpdates);
      }}
      closeEditLabelsModal={close}
    />
  );
}
