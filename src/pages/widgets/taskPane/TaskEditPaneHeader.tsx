/*
 * Shows the task's list and the buttons that complete, archive or close the task. Completing goes
 * through a delay, during which the button already shows the new status, while archiving asks in a
 * dialog and is then reported at once. Both end in the same status callback, so the owner of the
 * pane decides how a change is stored.
 */
import { Archive } from 'lucide-react';
import { memo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { MyDayAddButton } from '../myDay/MyDayAddButton';
import type { ChangeTaskStatus } from '../subTasks/useChangeTaskStatus';
import { ArchiveTaskModal } from './ArchiveTaskModal';
import { TaskEditPaneBreadcrumb } from './TaskEditPaneBreadcrumb';
import { TaskItemDoneStatusButton } from './TaskItemDoneStatusButton';
import { useDelayedStatus } from './useDelayedStatus';
import './TaskEditPaneHeader.css';

export interface TaskEditPaneHeaderProps {
  task: TaskRecord;
  /**
   * Receives delayed completions as well as archiving, so it may be called some time after the
   * click.
   */
  onTaskStatusChange: ChangeTaskStatus;
  /** If set, the pane shows a close button. */
  onClose?: (() => void) | undefined;
}

/**
 * The memo helps only while the parent passes the same callbacks: a new onClose or
 * onTaskStatusChange on each render defeats it.
 */
export const TaskEditPaneHeader = memo(function TaskEditPaneHeader({
  task,
  onTaskStatusChange,
  onClose,
}: TaskEditPaneHeaderProps) {
  const { formatMessage } = useI18n();
  // This status can be ahead of the one in the record. The button must use it, or it would show no
  // reaction until the delayed write.
  const { status, toggle } = useDelayedStatus(task, onTaskStatusChange);
  const archiveButton = useRef<HTMLButtonElement>(null);
  const [isArchiveModalOpen, setIsArchiveModalOpen] = useState(false);
  // Serves as both the tooltip and the accessible name, since the button itself contains just an
  // icon.
  const archiveText = formatMessage('_.buttons.archive');
  const archive = () => {
    setIsArchiveModalOpen(false);
    // Bypasses the delay. A completion that is still pending must not be written after this, or it
    // would bring the archived task back as checked.
    onTaskStatusChange(task.id, TaskStatus.DONE);
  };

  return (
    <div className="TaskEditPaneHeader">
      <TaskEditPaneBreadcrumb categoryId={task.categoryId} />
      <div className="TaskEditPaneHeader__tools">
        <TaskItemDoneStatusButton isChecked={status === TaskStatus.CHECKED} onClick={toggle} />
        <MyDayAddButton id={task.id} type={MyDayReferencedObjectType.VELMO_TASK} source="task_view" />
        <TooltipSmallInfo text={archiveText}>
          <IconButton
            ref={archiveButton}
            aria-label={archiveText}
            onClick={() => setIsArchiveModalOpen(true)}
          >
            <Archive aria-hidden />
          </IconButton>
        </TooltipSmallInfo>
        {onClose && (
          <TooltipSmallInfo text={formatMessage('_.buttons.close')}>
            <CloseButton aria-label={formatMessage('_.buttons.dismiss')} onClick={() => onClose()} />
          </TooltipSmallInfo>
        )}
      </div>
      <ArchiveTaskModal
        isVisible={isArchiveModalOpen}
        fromRef={archiveButton}
        onDecline={() => setIsArchiveModalOpen(false)}
        onAccept={archive}
      />
    </div>
  );
});
