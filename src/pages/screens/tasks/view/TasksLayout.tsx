/*
 * Frames a task view: the toolbar comes first, then the tasks, then the batch toolbar layer, with
 * the dialog for due date changes beside them. State and handlers come from the one `tasksView`
 * object, so the shortcuts, the batch layer and the dialog act on the same view.
 */
import type { ReactNode } from 'react';
import { TaskBatchToolbarLayer } from '../batch/TaskBatchToolbarLayer';
import { RecurrentTaskDueDateChangeConfirmModal } from '../drag/RecurrentTaskDueDateChangeConfirmModal';
import { TasksRouteKeyboardShortcuts } from './TasksRouteKeyboardShortcuts';
import type { TasksView } from './useTasksView';
import './TasksLayout.css';

interface TasksLayoutProps {
  tasksView: TasksView;
  toolbar: ReactNode;
  children: ReactNode;
}

/** What every task view has around its tasks: the toolbars, the keys and the question about repeating tasks. */
export function TasksLayout({ tasksView, toolbar, children }: TasksLayoutProps) {
  const { isBatchMode, setIsBatch, clearCompleted } = tasksView;
  // Toggling passes the opposite of the mode seen at this render.
  return (
    <TasksRouteKeyboardShortcuts
      toggleBatchMode={() => setIsBatch(!isBatchMode)}
      clearCompleted={clearCompleted}
    >
      <div className="TasksRoute">
        {toolbar}
        <div className="TasksRoute__tasks">{children}</div>
        <TaskBatchToolbarLayer tasksView={tasksView} />
      </div>
      <RecurrentTaskDueDateChangeConfirmModal
        isVisible={tasksView.isRecurrentTaskDueDateChangeModalVisible}
        onCancel={tasksView.onRecurringTaskDueDateChangeCancel}
        onSubmit={tasksView.onRecurringTaskDueDateSubmit}
      />
    </TasksRouteKeyboardShortcuts>
  );
}
