/*
 * Asks for confirmation before the selected tasks are removed, passing the parent's cancel and
 * confirm callbacks to a ConfirmModal as its decline and accept actions.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmModal, type ConfirmModalProps } from '../../../kit/modals/ConfirmModal';

interface TaskBatchToolbarConfirmRemoveTasksProps extends Pick<ConfirmModalProps, 'isVisible' | 'fromRef'> {
  tasksCount: number;
  onCancel: () => void;
  onConfirm: () => void;
}

export function TaskBatchToolbarConfirmRemoveTasks({
  tasksCount,
  onCancel,
  onConfirm,
  ...modalProps
}: TaskBatchToolbarConfirmRemoveTasksProps) {
  const { formatMessage } = useI18n();
  // One task has a text of its own without a number. For two, the count is filled in: "delete the
  // 2 selected tasks?".
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={formatMessage('TaskBatchToolbarConfirmRemoveTasks.title')}
      mainElement={
        tasksCount === 1
          ? formatMessage('TaskBatchToolbarConfirmRemoveTasks.text.one')
          : formatMessage('TaskBatchToolbarConfirmRemoveTasks.text.other', { tasksCount })
      }
      declineElement={formatMessage('_.buttons.dismiss-question')}
      acceptElement={formatMessage('_.buttons.remove')}
      onDecline={onCancel}
      onAccept={onConfirm}
    />
  );
}
