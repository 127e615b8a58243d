import type { ComponentProps } from 'react';
import './SelectButtonWithUnderline.css';

export interface SelectButtonWithUnderlineProps
  extends Pick<ComponentProps<'button'>, 'disabled' | 'onClick' | 'ref'> {
  value: string;
}

/** A choice inside a sentence that opens a picker of the screen's own. */
export function SelectButtonWithUnderline({ value, ...buttonProps }: SelectButtonWithUnderlineProps) {
  return (
    <button type="button" className="SelectButtonWithUnderline" title={value} {...buttonProps}>
      {value}
    </button>
  );
}
