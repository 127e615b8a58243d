import type { ReactNode } from 'react';
import { CloseButton } from '../buttons/CloseButton';
import { useBackdropModalClose } from './BackdropModalContext';
import './CardModalContent.css';

/** The content of a card dialog, with a button to close it in the corner. */
export function CardModalContent({ children }: { children?: ReactNode }) {
  const close = useBackdropModalClose();
  return (
    <div className="CardModalContent">
      {children}
      {close && <CloseButton className="CardModalContent__close" onClick={() => close()} />}
    </div>
  );
}
