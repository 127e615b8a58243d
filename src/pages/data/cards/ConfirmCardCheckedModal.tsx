import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import type { ModalProps } from '../../kit/modals/openModal';

/** Asks for confirmation before completing an item that has unchecked sub-items. Use with `openModal`. */
export function ConfirmCardCheckedModal({ isVisible, onClose }: ModalProps<boolean>) {
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id="ConfirmCardCheckedModal.title" />}
      mainElement={<FormattedMessage id="ConfirmCardCheckedModal.content" />}
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="_.buttons.yes" />}
      onDecline={() => onClose(false)}
      onAccept={() => onClose(true)}
    />
  );
}
