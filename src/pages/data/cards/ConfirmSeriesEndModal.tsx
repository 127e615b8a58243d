/*
 * Turns the shared confirmation dialog into a yes-or-no question and reports the answer through
 * `onClose`: true when the user accepts, false when they decline.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import type { ModalProps } from '../../kit/modals/openModal';

/** Asks for confirmation before repeating cards lose their due date. Use with `openModal`. */
export function ConfirmSeriesEndModal({ isVisible, onClose }: ModalProps<boolean>) {
  // It changes no card itself, so a caller has to wait for the answer before it removes the due
  // date.
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.title" />}
      mainElement={<FormattedMessage id="ConfirmSeriesEndModal.text" />}
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.buttons.okay" />}
      onDecline={() => onClose(false)}
      onAccept={() => onClose(true)}
    />
  );
}
