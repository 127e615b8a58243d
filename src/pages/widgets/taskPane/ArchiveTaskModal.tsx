/*
 * Asks for confirmation before a task is archived: it supplies the translated texts, while the
 * caller owns the visibility and decides what accepting and declining do.
 */
import { useI18n } from '../../../i18n/useI18n';
import { ConfirmModal, type ConfirmModalProps } from '../../kit/modals/ConfirmModal';

export function ArchiveTaskModal(
  props: Pick<ConfirmModalProps, 'isVisible' | 'fromRef' | 'onDecline' | 'onAccept'>,
) {
  const { formatMessage } = useI18n();
  return (
    <ConfirmModal
      {...props}
      headerElement={formatMessage('TaskEditPaneHeader.archive-modal-title')}
      mainElement={formatMessage('TaskEditPaneHeader.archive-modal-content')}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
    />
  );
}
