import { preventParentDrag } from '../overlays/preventParentDrag';
import { BackdropCardModal, type BackdropCardModalProps } from './BackdropCardModal';
import { ConfirmModalContent, type ConfirmModalContentProps } from './ConfirmModalContent';
import { BackdropModalPhase } from './useBackdropModalPhase';

export interface ConfirmModalProps extends ConfirmModalContentProps {
  isVisible: boolean;
  fromRef?: BackdropCardModalProps['fromRef'];
  /** The closing animation has ended. */
  onLeave?: (() => void) | undefined;
}

/** Asks before something happens; a press beside it and the closing key decline. */
export function ConfirmModal({ isVisible, fromRef, onLeave, ...contentProps }: ConfirmModalProps) {
  return (
    <BackdropCardModal
      preventPointerDown
      isVisible={isVisible}
      fromRef={fromRef}
      onClose={() => contentProps.onDecline()}
      onAnimationEnd={(phase) => {
        if (phase === BackdropModalPhase.LEAVE) onLeave?.();
      }}
    >
      <div onPointerDown={preventParentDrag}>
        <ConfirmModalContent {...contentProps} />
      </div>
    </BackdropCardModal>
  );
}
