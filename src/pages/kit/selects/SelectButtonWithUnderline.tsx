import type { ComponentProps } from 'react';
import './SelectButtonWithUnderline.css';

export interface SelectButtonWithUnderlineProps
  extends Pick<ComponentProps<'button'>, 'disabled' | 'onClick' | 'ref'> {
  value: string;
}

/** An underlined button for use inside a sentence, for opening a custom picker. */
export function SelectButtonWithUnderline({ value, ...buttonProps }: SelectButtonWithUnderlineProps) {
  return (
    <button type="button" className="SelectButtonWithUnderline" title={value} {...buttonProps}>
      {value}
    </button>
  );
}
