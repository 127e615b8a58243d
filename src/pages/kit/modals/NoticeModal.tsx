import { ConfirmModal, type ConfirmModalProps } from './ConfirmModal';

interface NoticeModalProps
  extends Pick<ConfirmModalProps, 'isVisible' | 'headerElement' | 'mainElement' | 'acceptElement'> {
  onClose: () => void;
}

/** Tells what went wrong; there is nothing to decide, so it has one button. */
export function NoticeModal({ onClose, ...modalProps }: NoticeModalProps) {
  return <ConfirmModal {...modalProps} declineElement={null} onDecline={onClose} onAccept={onClose} />;
}
