import type { ReactNode } from 'react';
import { CloseButton } from '../buttons/CloseButton';
import { useBackdropModalClose } from './BackdropModalContext';
import './CardModalContent.css';

interface CardModalContentProps {
  /** Replaces the dialog's own `onClose` for the close button. */
  onCloseButtonClick?: (() => void) | undefined;
  children?: ReactNode;
}

/** Wraps the content of a card dialog and adds a close button in the corner. */
export function CardModalContent({ onCloseButtonClick, children }: CardModalContentProps) {
  const close = useBackdropModalClose();
  return (
    <div className="CardModalContent">
      {children}
      {close && (
        <CloseButton className="CardModalContent__close" onClick={() => (onCloseButtonClick ?? close)()} />
      )}
    </div>
  );
}
