import type { ReactNode } from 'react';
import './RecurrenceRow.css';

interface RecurrenceRowProps {
  label: string;
  /** The ID of the control that the label names. */
  htmlFor?: string | undefined;
  /** A radio button, shown before the label. */
  radio?: ReactNode;
  children: ReactNode;
}

/** A row of the repeat rule editor: a label at the start and its controls at the end. */
export function RecurrenceRow({ label, htmlFor, radio, children }: RecurrenceRowProps) {
  return (
    <div className="RecurrenceRow">
      {radio}
      <label htmlFor={htmlFor}>{label}</label>
      <div className="RecurrenceRow__controls">{children}</div>
    </div>
  );
}
