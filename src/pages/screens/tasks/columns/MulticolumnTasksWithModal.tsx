/*
 * Connects the state of the tasks view to the lazily loaded columns and to the modal for the open
 * task. A loader fills the place of the columns until their code arrives. Both parts report status
 * changes through the same changeStatus.
 */
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { ViewLoader } from '../../../kit/placeholders/ViewLoader';
import { OpenedTaskModal } from '../../../widgets/taskPane/OpenedTaskModal';
import type { TasksView } from '../view/useTasksView';

/**
 * Created once at module level, so all renders share one module instance.
 */
export const columnsModule = new LazyModule(() => import('./MulticolumnTasks'));

/** Shows the tasks of several lists as cards in columns, and the open task above them. Loads the columns on first use. */
export function MulticolumnTasksWithModal({ tasksView }: { tasksView: TasksView }) {
  const { view, isBatchMode, batchSelections, selectedTask, selectTask, deselectTask, changeStatus } =
    tasksView;
  // Empty until the import has finished. The modal sits outside this condition, so an open task
  // doesn't wait for the columns. In batch mode it gets null and shows no task.
  const columns = useLazyModule(columnsModule, true);
  return (
    <>
      {columns ? (
        <columns.MulticolumnTasks
          groupsType={view.groupsType}
          groupsFilter={view.groupsFilter}
          isBatchMode={isBatchMode}
          batchSelections={batchSelections}
          selectTask={selectTask}
          onTaskStatusChange={changeStatus}
        />
      ) : (
        <ViewLoader />
      )}
      <OpenedTaskModal
        task={isBatchMode ? null : selectedTask}
        onTaskStatusChange={changeStatus}
        onClose={deselectTask}
      />
    </>
  );
}
