import type { TaskRecord } from '../../../model/records/TaskRecord';
import { BackdropModal, type BackdropModalProps } from '../../kit/modals/BackdropModal';
import { DialogSearchShortcut } from '../../navigation/shortcuts/DialogSearchShortcut';
import { TaskEditPane, type TaskEditPaneProps } from './TaskEditPane';
import './TaskEditPaneModal.css';

interface TaskEditPaneModalProps
  extends Pick<TaskEditPaneProps, 'onTaskStatusChange'>,
    Pick<BackdropModalProps, 'fromRef'> {
  /** Null closes the dialog. */
  task: TaskRecord | null;
  onClose: () => void;
}

/** The task pane as a dialog, for views that have no room for a side pane. */
export function TaskEditPaneModal({ task, fromRef, ...paneProps }: TaskEditPaneModalProps) {
  return (
    <BackdropModal isVisible={task !== null} fromRef={fromRef} position="top" onClose={paneProps.onClose}>
      <DialogSearchShortcut />
      <div className="TaskEditPaneModal">{task && <TaskEditPane {...paneProps} task={task} />}</div>
    </BackdropModal>
  );
}
