import type { ReactNode } from 'react';
import { ButtonRounded } from '../ButtonRounded';

interface FloatingToolbarButtonProps {
  onClick?: (() => void) | undefined;
  title?: string | undefined;
  children?: ReactNode;
}

/** A button that floats over the task list, below the toolbar. */
export function FloatingToolbarButton({ onClick, title, children }: FloatingToolbarButtonProps) {
  return (
    <ButtonRounded theme="float" className="FloatingToolbarButton" title={title} onClick={onClick}>
      {children}
    </ButtonRounded>
  );
}
