import type { ReactNode } from 'react';
import { classNames } from '../fields/classNames';
import { BareButton } from '../hooks/BareButton';
import './CardMenuHeaderAccessoryButton.css';

interface CardMenuHeaderAccessoryButtonProps {
  children?: ReactNode;
  onClick?: (() => void) | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
}

/** A button in a header that may be a button as a whole: its click stays with it. */
export function CardMenuHeaderAccessoryButton({
  className,
  ...buttonProps
}: CardMenuHeaderAccessoryButtonProps) {
  return (
    <BareButton
      {...buttonProps}
      className={classNames('CardMenuHeaderAccessoryButton', className)}
      onClickOptions={{ stopPropagation: true }}
    />
  );
}
