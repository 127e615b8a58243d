/*
 * Arranges a tasks screen around the toolbar and children it is given, and keeps no state of its
 * own. Batch mode and the pending due-date change are both read from `tasksView`, and each flag is
 * also handed to the hook for a separately imported module. The page content doesn't wait for
 * those imports: a module's component is rendered only once the hook returns it.
 */
import type { ReactNode } from 'react';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { BatchToolbarLayer } from '../../../widgets/viewLayout/BatchToolbarLayer';
import { TasksLayout } from '../../../widgets/viewLayout/TasksLayout';
import { TasksRouteKeyboardShortcuts } from '../../../widgets/viewLayout/TasksRouteKeyboardShortcuts';
import type { TasksView } from './useTasksView';

const batchToolbarModule = new LazyModule(() => import('../batch/TaskBatchToolbar'));
const recurringMoveModule = new LazyModule(
  () => import('../../../widgets/recurringMove/RecurrentTaskDueDateChangeConfirmModal'),
);

interface TasksViewLayoutProps {
  tasksView: TasksView;
  toolbar: ReactNode;
  children: ReactNode;
}

/** Connects the page frame, shortcuts, batch toolbar and recurring-move dialog to the task controller. */
export function TasksViewLayout({ tasksView, toolbar, children }: TasksViewLayoutProps) {
  const { isBatchMode, setIsBatch, clearCompleted } = tasksView;
  // The surrounding `BatchToolbarLayer` is rendered without waiting for this module, so only the
  // toolbar inside it can be missing for a while.
  const batchToolbar = useLazyModule(batchToolbarModule, isBatchMode);
  const recurringMove = useLazyModule(
    recurringMoveModule,
    tasksView.isRecurrentTaskDueDateChangeModalVisible,
  );
  // Sets the mode instead of toggling it, so a second call from the layer or the toolbar can't
  // turn batch mode back on.
  const dismissBatch = () => setIsBatch(false);
  return (
    <TasksRouteKeyboardShortcuts
      toggleBatchMode={() => setIsBatch(!isBatchMode)}
      clearCompleted={clearCompleted}
    >
      <TasksLayout layout={tasksView.view.groupsFilter} toolbar={toolbar}>
        {children}
        <BatchToolbarLayer isBatchMode={isBatchMode} onDismiss={dismissBatch}>
          {batchToolbar && <batchToolbar.TaskBatchToolbar {...tasksView} onDismiss={dismissBatch} />}
        </BatchToolbarLayer>
      </TasksLayout>
      {recurringMove && (
        <recurringMove.RecurrentTaskDueDateChangeConfirmModal
          isVisible={tasksView.isRecurrentTaskDueDateChangeModalVisible}
          isEndingSeries={tasksView.isRecurringTaskMovedToSomeday}
          onCancel={tasksView.onRecurringTaskDueDateChangeCancel}
          onSubmit={tasksView.onRecurringTaskDueDateSubmit}
        />
      )}
    </TasksRouteKeyboardShortcuts>
  );
}
