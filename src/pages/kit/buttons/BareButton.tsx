import type { ComponentProps, KeyboardEvent, MouseEvent } from 'react';
import { classNames } from '../utils/classNames';
import './BareButton.css';

export interface BareButtonProps extends Omit<ComponentProps<'button'>, 'onClick'> {
  /** Also runs on Enter and Space, unless the type is "submit". */
  onClick?: (() => void) | undefined;
  onClickNative?: ((event: MouseEvent<HTMLButtonElement>) => void) | undefined;
  /** Applied to every click, even while disabled. */
  onClickOptions?: { preventDefault?: boolean; stopPropagation?: boolean } | undefined;
}

/** A native button without looks: most clickable things are built on it. */
export function BareButton({
  onClick,
  onClickNative,
  onClickOptions,
  onKeyDown,
  type = 'button',
  className,
  disabled,
  ...rest
}: BareButtonProps) {
  const handleClick = (event: MouseEvent<HTMLButtonElement>) => {
    const isRefused = event.defaultPrevented || disabled;
    if (onClickOptions?.preventDefault) event.preventDefault();
    if (onClickOptions?.stopPropagation) event.stopPropagation();
    if (!isRefused) {
      onClickNative?.(event);
      onClick?.();
    }
    // Only a pointer's click has a count: whoever uses the keyboard or a screen reader keeps the place.
    if (event.detail > 0 && document.activeElement === event.currentTarget) event.currentTarget.blur();
  };

  const handleKeyDown = (event: KeyboardEvent<HTMLButtonElement>) => {
    onKeyDown?.(event);
    if (!onClick || type === 'submit' || event.defaultPrevented) return;
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    // The shortcuts of the screens around would take the key too.
    event.stopPropagation();
    // A key still held down when a dialog opens must not press the dialog's button.
    if (!disabled && !event.repeat) onClick();
  };

  return (
    <button
      {...rest}
      type={type}
      disabled={disabled}
      className={classNames('BareButton', className)}
      onClick={onClick || onClickNative ? handleClick : undefined}
      onKeyDown={handleKeyDown}
    />
  );
}
