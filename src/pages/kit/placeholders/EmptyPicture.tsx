import type { ReactNode } from 'react';
import './EmptyPicture.css';

/** The frame of an empty screen's large picture. Its content is drawn in a box of 280 by 160 pixels. */
export function EmptyPicture({ children }: { children: ReactNode }) {
  return (
    <svg className="EmptyPicture" viewBox="0 0 280 160" aria-hidden="true">
      {children}
    </svg>
  );
}
