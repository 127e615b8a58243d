import { ConfirmModal, type ConfirmModalProps } from './ConfirmModal';

interface NoticeModalProps
  extends Pick<ConfirmModalProps, 'isVisible' | 'headerElement' | 'mainElement' | 'acceptElement'> {
  onClose: () => void;
}

/** A dialog that shows a message, usually an error, with a single button to dismiss it. */
export function NoticeModal({ onClose, ...modalProps }: NoticeModalProps) {
  return <ConfirmModal {...modalProps} declineElement={null} onDecline={onClose} onAccept={onClose} />;
}
