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

/**
 * A button inside a `CardMenu` header. Its clicks don't propagate, because the header may be clickable too.
 */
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
