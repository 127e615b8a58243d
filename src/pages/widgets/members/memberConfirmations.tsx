/*
 * Two confirmation dialogs for ending a board membership, which differ only in their texts. Both
 * rename `onConfirm` and `onCancel` to the accept and decline handlers of `ConfirmModal` and hold
 * no state.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmModal, type ConfirmModalProps } from '../../kit/modals/ConfirmModal';

/**
 * The picked props go to `ConfirmModal` unchanged, so the caller decides when a dialog opens,
 * closes or shows that it is loading.
 */
interface ConfirmationProps extends Pick<ConfirmModalProps, 'isVisible' | 'fromRef' | 'isLoading'> {
  onConfirm: () => void;
  onCancel: () => void;
}

/**
 * The title is the whole question, so there is no main text, unlike in the dialog below.
 */
export function LeaveBoardModal({ onConfirm, onCancel, ...modalProps }: ConfirmationProps) {
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={<FormattedMessage id="LeaveBoardModal.title" />}
      mainElement={null}
      declineElement={<FormattedMessage id="_.buttons.dismiss-question" />}
      acceptElement={<FormattedMessage id="_.buttons.ok" />}
      onAccept={onConfirm}
      onDecline={onCancel}
    />
  );
}

export function RemoveBoardMemberConfirmationModal({
  onConfirm,
  onCancel,
  ...modalProps
}: ConfirmationProps) {
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={<FormattedMessage id="RemoveMember.remove-board" />}
      mainElement={<FormattedMessage id="RemoveBoardMemberConfirmationModal.content" />}
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="_.buttons.yes" />}
      onAccept={onConfirm}
      onDecline={onCancel}
    />
  );
}
