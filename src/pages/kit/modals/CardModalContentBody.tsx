import type { ReactNode } from 'react';
import { AutoFocusInside } from 'react-focus-lock';
import './CardModalContentBody.css';

/** What the dialog is about: its first control gets the focus, not the closing button. */
export function CardModalContentBody({ children }: { children?: ReactNode }) {
  return <AutoFocusInside className="CardModalContentBody">{children}</AutoFocusInside>;
}
