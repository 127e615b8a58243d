/*
 * Asks for confirmation before a list is archived. It archives nothing itself: the answer goes
 * back through `onConfirm` or `onCancel`, and the caller controls visibility.
 */
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmModal, type ConfirmModalProps } from '../../../kit/modals/ConfirmModal';

interface TasksToolBarArchiveCategoryModalProps extends Pick<ConfirmModalProps, 'fromRef' | 'isVisible'> {
  categoryName: string;
  onConfirm: () => void;
  onCancel: () => void;
}

export function TasksToolBarArchiveCategoryModal({
  categoryName,
  onConfirm,
  onCancel,
  ...modalProps
}: TasksToolBarArchiveCategoryModalProps) {
  const { formatMessage } = useI18n();
  // Passed to the message as a value, so the translation decides which words are bold. The
  // attribute marks that text as private.
  const b = (text: ReactNode) => <b data-private="lipsum">{text}</b>;
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={formatMessage('TasksToolBarArchiveCategoryModal.title')}
      mainElement={formatMessage('TasksToolBarArchiveCategoryModal.content', { categoryName, b })}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
      onDecline={onCancel}
      onAccept={onConfirm}
    />
  );
}
