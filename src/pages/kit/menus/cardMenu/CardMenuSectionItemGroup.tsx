/*
 * Wraps rows in a `div` that styles them as one group.
 */
import type { ReactNode } from 'react';
import './CardMenuSectionItemGroup.css';

export function CardMenuSectionItemGroup({ children }: { children?: ReactNode }) {
  return <div className="CardMenuSectionItemGroup">{children}</div>;
}
