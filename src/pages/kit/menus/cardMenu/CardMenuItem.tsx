import type { ReactNode } from 'react';
import './CardMenuItem.css';

/** A plain row of a `CardMenu`. */
export function CardMenuItem({ children }: { children?: ReactNode }) {
  return <div className="CardMenuItem">{children}</div>;
}
