import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ChangeTaskStatus } from '../subTasks/useChangeTaskStatus';

const modalModule = new LazyModule(() => import('./TaskEditPaneModal'));

interface OpenedTaskModalProps {
  /** Null closes the modal. */
  task: TaskRecord | null;
  onTaskStatusChange: ChangeTaskStatus;
  onClose: () => void;
}

/** Shows the task pane in a modal, which closes when the task is checked. The pane is loaded on first use. */
export function OpenedTaskModal({ task, onTaskStatusChange, onClose }: OpenedTaskModalProps) {
  const modal = useLazyModule(modalModule, task !== null);
  // The pane reports a checked task after a delay, and by then the user may have opened another task.
  const closeIfOpen = useStableCallback((taskId: string) => {
    if (taskId === task?.id) onClose();
  });
  const changeStatus: ChangeTaskStatus = async (taskId, status, options) => {
    await onTaskStatusChange(taskId, status, options);
    if (status === TaskStatus.CHECKED) closeIfOpen(taskId);
  };
  return modal && <modal.TaskEditPaneModal task={task} onTaskStatusChange={changeStatus} onClose={onClose} />;
}
