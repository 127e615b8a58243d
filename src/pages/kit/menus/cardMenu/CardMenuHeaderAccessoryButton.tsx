import type { ReactNode } from 'react';
import { BareButton } from '../../buttons/BareButton';
import { classNames } from '../../utils/classNames';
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
