/*
 * Asks for confirmation before a board is archived; it sends no request itself, but reports the
 * answer through onConfirm or onCancel and leaves visibility and the loading state to the caller,
 * who can thus keep it open after a failure.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmModal, type ConfirmModalProps } from '../../../kit/modals/ConfirmModal';

interface TasksToolBarArchiveBoardModalProps extends Pick<ConfirmModalProps, 'isVisible' | 'isLoading'> {
  onConfirm: () => void;
  onCancel: () => void;
}

export function TasksToolBarArchiveBoardModal({
  onConfirm,
  onCancel,
  ...modalProps
}: TasksToolBarArchiveBoardModalProps) {
  const { formatMessage } = useI18n();
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={formatMessage('TasksToolBarArchiveBoardModal.title')}
      mainElement={formatMessage('TasksToolBarArchiveBoardModal.content')}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.archive')}
      onDecline={onCancel}
      onAccept={onConfirm}
    />
  );
}
