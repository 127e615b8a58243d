import type { KeyboardEvent, MouseEvent, ReactNode, Ref } from 'react';
import { classNames } from '../../utils/classNames';
import './CardMenuSectionItem.css';

export interface CardMenuSectionItemProps {
  /** The row's title. */
  children?: ReactNode;
  icon?: ReactNode;
  /** At the end. */
  accessory?: ReactNode;
  onClick?: ((event: MouseEvent) => void) | undefined;
  /** Opens in a new window. */
  href?: string | undefined;
  disabled?: boolean | undefined;
  /** For rows that hold buttons and fields of their own. "no-role" leaves the row itself out of the tab order. */
  areInteractiveChildrenAllowed?: boolean | 'no-role' | undefined;
  forwardedRef?: Ref<HTMLElement> | undefined;
}

/** Only keys that are meant for the row, not for a control in it. */
function pressWithKey(event: KeyboardEvent<HTMLElement>): void {
  if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
  event.preventDefault();
  event.currentTarget.click();
}

/** A row of a `CardMenu`: a link, a button or just a row. */
export function CardMenuSectionItem({
  children,
  icon,
  accessory,
  onClick,
  href,
  disabled = false,
  areInteractiveChildrenAllowed = false,
  forwardedRef,
}: CardMenuSectionItemProps) {
  const handleClick = disabled ? undefined : onClick;
  const rowProps = {
    className: classNames(
      'CardMenuSectionItem',
      (onClick || href) && 'CardMenuSectionItem--isClickable',
      disabled && 'CardMenuSectionItem--disabled',
      href && 'CardMenuSectionItem--isLink',
    ),
    children: (
      <>
        {icon && <span className="CardMenuSectionItem__icon">{icon}</span>}
        <span className="CardMenuSectionItem__title">{children}</span>
        {accessory && <span className="CardMenuSectionItem__accessory">{accessory}</span>}
      </>
    ),
  };

  if (href) {
    return (
      <a
        {...rowProps}
        ref={forwardedRef as Ref<HTMLAnchorElement>}
        // A link without an address cannot be followed by keyboard either.
        href={disabled ? undefined : href}
        target="_blank"
        rel="noopener noreferrer"
        aria-disabled={disabled || undefined}
        onClick={handleClick}
      />
    );
  }
  if (!onClick) return <div {...rowProps} ref={forwardedRef as Ref<HTMLDivElement>} />;
  if (!areInteractiveChildrenAllowed) {
    return (
      <button
        {...rowProps}
        ref={forwardedRef as Ref<HTMLButtonElement>}
        type="button"
        disabled={disabled}
        onClick={handleClick}
      />
    );
  }
  const buttonProps = areInteractiveChildrenAllowed !== 'no-role' && {
    role: 'button',
    tabIndex: disabled ? undefined : 0,
    'aria-disabled': disabled || undefined,
    onKeyDown: pressWithKey,
  };
  const behaviour = { ...buttonProps, onClick: handleClick };
  return <div {...rowProps} {...behaviour} ref={forwardedRef as Ref<HTMLDivElement>} />;
}
