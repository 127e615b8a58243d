import type { MouseEvent, ReactNode } from 'react';
import { classNames } from '../../utils/classNames';
import { BareButton } from '../BareButton';
import { getButtonLook } from '../buttonLook';
import './CardItemButton.css';

interface CardItemButtonProps {
  children?: ReactNode;
  disabled?: boolean | undefined;
  /** Highlights the button in the accent colour to show that it is selected. */
  isPrimary?: boolean | undefined;
  /** "filter" has a pill shape. */
  theme?: 'default' | 'filter' | undefined;
  onClick?: ((event: MouseEvent<HTMLButtonElement>) => void) | undefined;
}

/** A small button in cards and filter bars. */
export function CardItemButton({
  children,
  disabled = false,
  isPrimary = false,
  theme = 'default',
  onClick,
}: CardItemButtonProps) {
  return (
    <BareButton
      className={classNames(
        getButtonLook('soft'),
        'CardItemButton',
        disabled && 'CardItemButton--disabled',
        isPrimary && 'CardItemButton--isPrimary',
        theme === 'filter' && 'CardItemButton--themeFilter',
      )}
      disabled={disabled}
      onClickNative={onClick}
    >
      {children}
    </BareButton>
  );
}
