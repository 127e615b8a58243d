import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { ChangeTaskStatus } from '../../../widgets/subTasks/useChangeTaskStatus';
import type { TasksView } from './useTasksView';

const modalModule = new LazyModule(() => import('../../../widgets/taskPane/TaskEditPaneModal'));

/** The opened task over a view in columns. Checking it closes it. */
export function OpenedTaskModal({ tasksView }: { tasksView: TasksView }) {
  const { isBatchMode, selectedTask, changeStatus, deselectTask } = tasksView;
  const task = isBatchMode ? null : selectedTask;
  const modal = useLazyModule(modalModule, task !== null);
  // The pane reports a tick late: by then the user may have opened the next task.
  const closeIfOpen = useStableCallback((taskId: string) => {
    if (taskId === task?.id) deselectTask();
  });
  const change: ChangeTaskStatus = async (taskId, status, options) => {
    await changeStatus(taskId, status, options);
    if (status === TaskStatus.CHECKED) closeIfOpen(taskId);
  };
  return modal && <modal.TaskEditPaneModal task={task} onTaskStatusChange={change} onClose={deselectTask} />;
}
