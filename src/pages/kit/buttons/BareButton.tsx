import type { ComponentProps, KeyboardEvent, MouseEvent } from 'react';
import { classNames } from '../utils/classNames';
import { useDisabledButton } from './useDisabledButton';
import './BareButton.css';

export interface BareButtonProps extends Omit<ComponentProps<'button'>, 'onClick'> {
  /** Also runs on Enter and Space, unless the type is "submit". */
  onClick?: (() => void) | undefined;
  onClickNative?: ((event: MouseEvent<HTMLButtonElement>) => void) | undefined;
  /** Applied to every click, even while disabled. */
  onClickOptions?: { preventDefault?: boolean; stopPropagation?: boolean } | undefined;
}

/** An unstyled native button. Most clickable components are built on it. */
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
  const disabledProps = useDisabledButton({ disabled, ...rest });
  const handleClick = (event: MouseEvent<HTMLButtonElement>) => {
    const isIgnored = event.defaultPrevented || disabled;
    if (onClickOptions?.preventDefault) event.preventDefault();
    if (onClickOptions?.stopPropagation) event.stopPropagation();
    if (!isIgnored) {
      onClickNative?.(event);
      onClick?.();
    }
    // `detail` is 0 for clicks from the keyboard or a screen reader, whose users need to keep the focus.
    if (event.detail > 0 && document.activeElement === event.currentTarget) event.currentTarget.blur();
  };

  const handleKeyDown = (event: KeyboardEvent<HTMLButtonElement>) => {
    onKeyDown?.(event);
    if (!onClick || type === 'submit' || event.defaultPrevented) return;
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    // Otherwise the shortcuts of the surrounding screen would also handle the key.
    event.stopPropagation();
    // A key that is still held when a dialog opens must not activate the dialog's button.
    if (!disabled && !event.repeat) onClick();
  };

  return (
    <button
      {...rest}
      {...disabledProps}
      type={type}
      className={classNames('BareButton', className)}
      onClick={onClick || onClickNative ? handleClick : undefined}
      onKeyDown={handleKeyDown}
    />
  );
}
