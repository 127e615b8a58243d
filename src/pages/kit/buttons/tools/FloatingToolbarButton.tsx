import type { ReactNode } from 'react';
import { ButtonRounded } from '../ButtonRounded';

interface FloatingToolbarButtonProps {
  onClick?: (() => void) | undefined;
  children?: ReactNode;
}

/** A button that floats over the task list, below the toolbar. */
export function FloatingToolbarButton({ onClick, children }: FloatingToolbarButtonProps) {
  return (
    <ButtonRounded theme="float" className="FloatingToolbarButton" onClick={onClick}>
      {children}
    </ButtonRounded>
  );
}
