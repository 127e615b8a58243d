/*
 * Puts a dialog's content on a card that glides to its new size when the content changes.
 * `BackdropModal` gets a function as its child, so the card, and `children` if that is a function
 * too, are rendered only when the modal calls for them.
 */
import { type ReactNode, useRef } from 'react';
import { classNames } from '../utils/classNames';
import { BackdropModal, type BackdropModalProps } from './BackdropModal';
import { useGlideToSize } from './useGlideToSize';
import './BackdropCardModal.css';

export interface BackdropCardModalProps
  extends Omit<BackdropModalProps, 'className' | 'backdropClassName' | 'contentClassName'> {
  /** Removes the padding. */
  frameLess?: boolean | undefined;
}

/** A `BackdropModal` with a card background. This is the default for dialogs. */
export function BackdropCardModal({ frameLess = false, children, ...modalProps }: BackdropCardModalProps) {
  return (
    <BackdropModal {...modalProps}>
      {() => <Card frameLess={frameLess}>{typeof children === 'function' ? children() : children}</Card>}
    </BackdropModal>
  );
}

/**
 * A component of its own, so that the ref and the hook belong to the mounted card, not to the
 * wrapper around the modal.
 */
function Card({ frameLess, children }: { frameLess: boolean; children: ReactNode }) {
  const card = useRef<HTMLDivElement>(null);
  useGlideToSize(card);
  return (
    <div ref={card} className={classNames('BackdropCardModal', frameLess && 'BackdropCardModal--frameLess')}>
      {children}
    </div>
  );
}
