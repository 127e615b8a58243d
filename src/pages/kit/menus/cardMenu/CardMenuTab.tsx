import type { MouseEvent, ReactNode } from 'react';

export const CardMenuHeaderTabItemType = {
  DEFAULT: 'DEFAULT',
  /** Shows a back arrow before the title. */
  BACK: 'BACK',
  HIDDEN: 'HIDDEN',
} as const;
export type CardMenuHeaderTabItemType = keyof typeof CardMenuHeaderTabItemType;

export interface CardMenuTabProps {
  /** Identifies the page; `CardMenu` compares it with its `active` prop. */
  label: string;
  /** At most one each of `CardMenuHeaderTab`, `CardMenuBodyTab` and `CardMenuButtonsBarFooterTab`. */
  children?: ReactNode;
}

export interface CardMenuHeaderTabProps {
  title?: ReactNode;
  type?: CardMenuHeaderTabItemType | undefined;
  /** Rendered at the end of the header. */
  accessory?: ReactNode;
  /** Replaces the accessory with a spinner. */
  loading?: boolean | undefined;
  disabled?: boolean | undefined;
  /** Makes the whole header clickable, typically to go back. */
  onClick?: ((event: MouseEvent) => void) | undefined;
}

export interface CardMenuBodyTabProps {
  render: () => ReactNode;
  className?: string | undefined;
}

export interface CardMenuButtonsBarFooterTabProps {
  /** The IDs of the buttons, in display order. */
  options: readonly string[];
  disabledOptions?: readonly string[] | undefined;
  /** The ID of the button that submits the enclosing form. */
  submitId?: string | undefined;
  /** The ID of the button that is styled as destructive. */
  dangerId?: string | undefined;
  renderButton: (option: string) => ReactNode;
  onClick?: ((option: string) => void) | undefined;
  /** Hides the line above the buttons. */
  shadowless?: boolean | undefined;
}

/**
 * Declares a page of a `CardMenu`. This component and the three below render nothing themselves; `CardMenu`
 * reads their props.
 */
export function CardMenuTab(_: CardMenuTabProps): null {
  return null;
}

export function CardMenuHeaderTab(_: CardMenuHeaderTabProps): null {
  return null;
}

export function CardMenuBodyTab(_: CardMenuBodyTabProps): null {
  return null;
}

export function CardMenuButtonsBarFooterTab(_: CardMenuButtonsBarFooterTabProps): null {
  return null;
}
