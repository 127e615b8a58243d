import type { ReactNode } from 'react';
import './CardMenuSectionItemGroup.css';

/** Rows that belong together. */
export function CardMenuSectionItemGroup({ children }: { children?: ReactNode }) {
  return <div className="CardMenuSectionItemGroup">{children}</div>;
}
