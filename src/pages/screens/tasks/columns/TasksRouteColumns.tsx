/*
 * Passes the state of the tasks view to the lazily loaded columns and to the modal for the open
 * task. The two are siblings, so the modal works before the columns have arrived.
 */
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { OpenedTaskModal } from '../../../widgets/taskPane/OpenedTaskModal';
import type { TasksView } from '../view/useTasksView';

const columnsModule = new LazyModule(() => import('./MulticolumnTasks'));

/** Shows the tasks of several lists as cards in columns. The columns' code is loaded on first use. */
export function TasksRouteColumns({ tasksView }: { tasksView: TasksView }) {
  const { view, isBatchMode, batchSelections, selectedTask, selectTask, deselectTask, changeStatus } =
    tasksView;
  // Until the import has finished this is empty and nothing is drawn in place of the columns.
  // Batch mode passes null to the modal, since a click then selects tasks instead of opening one.
  const columns = useLazyModule(columnsModule, true);
  return (
    <>
      {columns && (
        <columns.MulticolumnTasks
          groupsType={view.groupsType}
          groupsFilter={view.groupsFilter}
          isBatchMode={isBatchMode}
          batchSelections={batchSelections}
          selectTask={selectTask}
          onTaskStatusChange={changeStatus}
        />
      )}
      <OpenedTaskModal
        task={isBatchMode ? null : selectedTask}
        onTaskStatusChange={changeStatus}
        onClose={deselectTask}
      />
    </>
  );
}
