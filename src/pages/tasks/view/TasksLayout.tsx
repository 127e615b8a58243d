/*
 * Puts the toolbar above the tasks and wraps both in the keyboard shortcuts. State and actions
 * come from the one `tasksView` object, so the shortcuts and the modal act on the same view.
 */
import type { ReactNode } from 'react';
import { RecurrentTaskDueDateChangeConfirmModal } from '../drag/RecurrentTaskDueDateChangeConfirmModal';
import { TasksRouteKeyboardShortcuts } from './TasksRouteKeyboardShortcuts';
import type { TasksView } from './useTasksView';
import './TasksLayout.css';

interface TasksLayoutProps {
  tasksView: TasksView;
  toolbar: ReactNode;
  children: ReactNode;
}

/** What every task view has around its tasks: the toolbar, the keys and the question about repeating tasks. */
export function TasksLayout({ tasksView, toolbar, children }: TasksLayoutProps) {
  // The shortcut negates the value of this render: when batch mode is on, it calls
  // `setIsBatch(false)`. The modal is rendered all the time and told by `isVisible` whether to
  // show.
  const { isBatchMode, setIsBatch, clearCompleted } = tasksView;
  return (
    <TasksRouteKeyboardShortcuts
      toggleBatchMode={() => setIsBatch(!isBatchMode)}
      clearCompleted={clearCompleted}
    >
      <div className="TasksRoute">
        {toolbar}
        <div className="TasksRoute__tasks">{children}</div>
      </div>
      <RecurrentTaskDueDateChangeConfirmModal
        isVisible={tasksView.isRecurrentTaskDueDateChangeModalVisible}
        onCancel={tasksView.onRecurringTaskDueDateChangeCancel}
        onSubmit={tasksView.onRecurringTaskDueDateSubmit}
      />
    </TasksRouteKeyboardShortcuts>
  );
}
