import type { ReactNode } from 'react';
import './CardModalContentBody.css';

/** The dialog's main content. Its first control gets the initial focus instead of the close button. */
export function CardModalContentBody({ children }: { children?: ReactNode }) {
  return (
    <div className="CardModalContentBody" data-autofocus-inside>
      {children}
    </div>
  );
}
