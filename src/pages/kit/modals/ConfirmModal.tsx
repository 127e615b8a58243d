import { preventParentDrag } from '../overlays/preventParentDrag';
import { BackdropCardModal, type BackdropCardModalProps } from './BackdropCardModal';
import { ConfirmModalContent, type ConfirmModalContentProps } from './ConfirmModalContent';
import { BackdropModalPhase } from './useBackdropModalPhase';

export interface ConfirmModalProps extends ConfirmModalContentProps {
  isVisible: boolean;
  fromRef?: BackdropCardModalProps['fromRef'];
  /** Called when the leave animation has ended. */
  onLeave?: (() => void) | undefined;
}

/** A confirmation dialog. Clicking the backdrop or pressing Escape calls `onDecline`. */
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
