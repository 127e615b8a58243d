import type { ReactNode } from 'react';
import './PickerHeading.css';

/** The heading of a group of rows in a picker. */
export function PickerHeading({ icon, children }: { icon?: ReactNode; children: ReactNode }) {
  return (
    <h3 className="PickerHeading">
      <span className="u-cut" dir="auto" data-private="lipsum">
        {children}
      </span>
      {icon}
    </h3>
  );
}
