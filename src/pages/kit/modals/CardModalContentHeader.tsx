import type { ReactNode } from 'react';
import { useBackdropModalHeaderId } from './BackdropModalContext';
import './CardModalContentHeader.css';

/** The dialog's heading, which is also its accessible name. */
export function CardModalContentHeader({ children }: { children?: ReactNode }) {
  return (
    <h2 id={useBackdropModalHeaderId()} className="CardModalContentHeader">
      {children}
    </h2>
  );
}
