import { classNames } from '../utils/classNames';
import { BackdropModal, type BackdropModalProps } from './BackdropModal';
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
      {() => (
        <div className={classNames('BackdropCardModal', frameLess && 'BackdropCardModal--frameLess')}>
          {typeof children === 'function' ? children() : children}
        </div>
      )}
    </BackdropModal>
  );
}
