import type { ReactNode } from 'react';
import { BareButton, type BareButtonProps } from '../buttons/BareButton';

export interface TooltipSmallInfoGroupItemProps extends BareButtonProps {
  /** The tooltip text. A string is also used as the button's accessible name. */
  text: ReactNode;
}

/** A button in a `TooltipSmallInfoGroup`. */
export function TooltipSmallInfoGroupItem({ text, ...buttonProps }: TooltipSmallInfoGroupItemProps) {
  return <BareButton aria-label={typeof text === 'string' ? text : undefined} {...buttonProps} />;
}
