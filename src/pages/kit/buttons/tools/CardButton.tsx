/*
 * Derives a single active state from the disabled prop and the presence of a handler, then uses it
 * for both the styling and the disabled prop of BareButton. The icon is placed before the content.
 */
import type { MouseEvent, ReactNode, Ref } from 'react';
import { classNames } from '../../utils/classNames';
import { BareButton } from '../BareButton';
import { getButtonLook } from '../buttonLook';
import './CardButton.css';

interface CardButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  onClick?: (() => void) | undefined;
  onClickNative?: ((event: MouseEvent<HTMLButtonElement>) => void) | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
  /** Set when the field has no value. */
  isEmptyState?: boolean | undefined;
  icon?: ReactNode;
}

/** Shows a card field's value and opens its editor. Without a click handler the button is read-only. */
export function CardButton({
  ref,
  onClick,
  onClickNative,
  disabled = false,
  className,
  children,
  isEmptyState = false,
  icon,
}: CardButtonProps) {
  // Either handler is enough. With neither, the button is inactive even if disabled is false.
  // isEmptyState adds its class only to an inactive button, so an empty field that can be edited
  // looks like any other active one.
  const isActive = !disabled && !!(onClick || onClickNative);
  return (
    <BareButton
      ref={ref}
      className={classNames(
        getButtonLook('soft'),
        'CardButton',
        isActive ? 'CardButton--active' : 'CardButton--inactive',
        !isActive && isEmptyState && 'CardButton--emptyState',
        className,
      )}
      disabled={!isActive}
      onClick={disabled ? undefined : onClick}
      onClickNative={disabled ? undefined : onClickNative}
    >
      {icon}
      {children}
    </BareButton>
  );
}
