import type { ReactNode } from 'react';
import './SectionLabel.css';

/** The small heading of a section in a pane. */
export function SectionLabel({ children, accessory }: { children: ReactNode; accessory?: ReactNode }) {
  return (
    <div className="SectionLabel">
      <h2>{children}</h2>
      {accessory}
    </div>
  );
}
