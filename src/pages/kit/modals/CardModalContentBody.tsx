import type { ReactNode } from 'react';
import { AutoFocusInside } from 'react-focus-lock';
import './CardModalContentBody.css';

/** The dialog's main content. Its first control gets the initial focus instead of the close button. */
export function CardModalContentBody({ children }: { children?: ReactNode }) {
  return <AutoFocusInside className="CardModalContentBody">{children}</AutoFocusInside>;
}
