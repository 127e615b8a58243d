import type { ReactNode } from 'react';
import './FieldForm.css';

interface FieldFormProps {
  /** Called on Enter in an input. */
  onSubmit: () => void;
  children: ReactNode;
}

/** A row of controls in a field's popover. */
export function FieldForm({ onSubmit, children }: FieldFormProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys bubbling from the inputs
    <div
      className="FieldForm"
      onKeyDown={(event) => {
        const isInput = event.target instanceof HTMLInputElement;
        if (event.key !== 'Enter' || !isInput || event.nativeEvent.isComposing || event.repeat) return;
        event.preventDefault();
        event.stopPropagation();
        onSubmit();
      }}
    >
      {children}
    </div>
  );
}
