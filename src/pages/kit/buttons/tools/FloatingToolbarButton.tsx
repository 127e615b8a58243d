import type { ReactNode } from 'react';
import { ButtonRounded } from '../ButtonRounded';

interface FloatingToolbarButtonProps {
  onClick?: (() => void) | undefined;
  children?: ReactNode;
}

/** Floats over the tasks, below the toolbar. */
export function FloatingToolbarButton({ onClick, children }: FloatingToolbarButtonProps) {
  return (
    <ButtonRounded theme="float" className="FloatingToolbarButton" onClick={onClick}>
      {children}
    </ButtonRounded>
  );
}
