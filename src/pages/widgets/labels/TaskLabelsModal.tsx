/*
 * Wraps the label picker in a modal for one task and links it to the store. The picker knows
 * nothing of the task's id, which is added to its result here.
 */
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { BackdropModal, type BackdropModalProps } from '../../kit/modals/BackdropModal';
import { TaskLabelsTooltip } from './TaskLabelsTooltip';
import { useSyncUpdateTaskLabels } from './useSyncUpdateTaskLabels';

interface TaskLabelsModalProps extends Pick<BackdropModalProps, 'isVisible' | 'fromRef'> {
  task: Pick<TaskRecord, 'id' | 'labels'>;
  onClose: () => void;
}

/** The label picker for a single task; saving writes to the store. */
export function TaskLabelsModal({ task, ...modalProps }: TaskLabelsModalProps) {
  // The picker closes itself through the same onClose that the surrounding modal uses, so the
  // owner has one place to react.
  const updateTaskLabels = useSyncUpdateTaskLabels();
  return (
    <BackdropModal {...modalProps}>
      <TaskLabelsTooltip
        taskLabelsIds={task.labels}
        updateTaskLabels={(result) => updateTaskLabels({ ...result, taskId: task.id })}
        closeEditLabelsModal={modalProps.onClose}
      />
    </BackdropModal>
  );
}
