import type { ReactNode } from 'react';
import { useBackdropModalHeaderId } from './BackdropModalContext';
import './CardModalContentHeader.css';

/** Names the dialog around. */
export function CardModalContentHeader({ children }: { children?: ReactNode }) {
  return (
    <h2 id={useBackdropModalHeaderId()} className="CardModalContentHeader">
      {children}
    </h2>
  );
}
