import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import type { ModalProps } from '../../kit/modals/openModal';

/** Asks whether to stop the running tracker in order to start another one. Use with `openModal`. */
export function ConcurrentTimeTrackerModal({ isVisible, onClose }: ModalProps<boolean>) {
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id="_.timeTracker.concurrent-time-tracking.header" />}
      mainElement={<FormattedMessage id="_.timeTracker.concurrent-time-tracking.body" />}
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="_.timeTracker.concurrent-time-tracking.action" />}
      onDecline={() => onClose(false)}
      onAccept={() => onClose(true)}
    />
  );
}
