import type { KeyboardEvent, MouseEvent, ReactNode, Ref } from 'react';
import { classNames } from '../../utils/classNames';
import './CardMenuSectionItem.css';

export interface CardMenuSectionItemProps {
  /** The row's title. */
  children?: ReactNode;
  icon?: ReactNode;
  /** Rendered at the end of the row. */
  accessory?: ReactNode;
  onClick?: ((event: MouseEvent) => void) | undefined;
  /** Makes the row a link that opens in a new window. */
  href?: string | undefined;
  disabled?: boolean | undefined;
  /** A click on the row operates its accessory, such as a switch. */
  isLabel?: boolean | undefined;
  /** Set for a row with its own buttons or fields. "no-role" also removes the row from the tab order. */
  areInteractiveChildrenAllowed?: boolean | 'no-role' | undefined;
  forwardedRef?: Ref<HTMLElement> | undefined;
}

/** Clicks the row on Enter or Space, unless the key was pressed in a control inside the row. */
function clickOnEnterOrSpace(event: KeyboardEvent<HTMLElement>): void {
  if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
  event.preventDefault();
  event.currentTarget.click();
}

/**
 * A row of a `CardMenu`. It renders as a link with `href`, as a button with `onClick`, and otherwise as text.
 */
export function CardMenuSectionItem({
  children,
  icon,
  accessory,
  onClick,
  href,
  disabled = false,
  isLabel = false,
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
        // Removing `href` also keeps the keyboard from following a disabled link.
        href={disabled ? undefined : href}
        target="_blank"
        rel="noopener noreferrer"
        aria-disabled={disabled || undefined}
        onClick={handleClick}
      />
    );
  }
  // biome-ignore lint/a11y/noLabelWithoutControl: `rowProps` contains the text and the accessory
  if (isLabel) return <label {...rowProps} ref={forwardedRef as Ref<HTMLLabelElement>} />;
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
    onKeyDown: clickOnEnterOrSpace,
  };
  const behaviour = { ...buttonProps, onClick: handleClick };
  return <div {...rowProps} {...behaviour} ref={forwardedRef as Ref<HTMLDivElement>} />;
}
