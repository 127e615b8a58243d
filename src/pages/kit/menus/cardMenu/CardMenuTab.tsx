import type { MouseEvent, ReactNode } from 'react';

export const CardMenuHeaderTabItemType = {
  DEFAULT: 'DEFAULT',
  /** With an arrow before the title. */
  BACK: 'BACK',
  HIDDEN: 'HIDDEN',
} as const;
export type CardMenuHeaderTabItemType = keyof typeof CardMenuHeaderTabItemType;

export interface CardMenuTabProps {
  /** The page's name. */
  label: string;
  /** At most one each of the declarations below. */
  children?: ReactNode;
}

export interface CardMenuHeaderTabProps {
  title?: ReactNode;
  type?: CardMenuHeaderTabItemType | undefined;
  /** At the end of the header. */
  accessory?: ReactNode;
  /** A spinner in the accessory's place. */
  loading?: boolean | undefined;
  disabled?: boolean | undefined;
  /** Makes the whole header a button, as for going back. */
  onClick?: ((event: MouseEvent) => void) | undefined;
}

export interface CardMenuBodyTabProps {
  render: () => ReactNode;
  className?: string | undefined;
}

export interface CardMenuButtonsBarFooterTabProps {
  /** Ids of the buttons, in order. */
  options: readonly string[];
  disabledOptions?: readonly string[] | undefined;
  /** The one that submits the form around. */
  submitId?: string | undefined;
  /** The one that deletes. */
  dangerId?: string | undefined;
  renderButton: (option: string) => ReactNode;
  onClick?: ((option: string) => void) | undefined;
  /** Without the line above the buttons. */
  shadowless?: boolean | undefined;
}

/** Declares a page of a `CardMenu`. Like what it holds, it draws nothing itself: the menu reads the properties. */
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
