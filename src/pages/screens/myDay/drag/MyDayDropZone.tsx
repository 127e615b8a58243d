import type { ReactNode } from 'react';
import './MyDayDropZone.css';

interface MyDayDropZoneProps {
  isVisible: boolean;
  isOver: boolean;
  children: ReactNode;
}

/** Covers its positioned parent and says what a drop there does. */
export function MyDayDropZone({ isVisible, isOver, children }: MyDayDropZoneProps) {
  return (
    <div className="MyDayDropZone" data-visible={isVisible || undefined} data-over={isOver || undefined}>
      {children}
    </div>
  );
}
