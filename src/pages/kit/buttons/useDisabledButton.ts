import { type ComponentProps, type FocusEvent, type MouseEvent, useState } from 'react';

type ButtonProps = ComponentProps<'button'>;

/**
 * Returns the attributes that disable a button. A button that is disabled while it has the focus, usually by its own
 * action, keeps the focus and only looks and acts disabled until the user leaves it. Otherwise the browser would take
 * the focus away from it, and nothing would have it. Stylesheets match `[data-disabled]` in addition to `:disabled`.
 */
export function useDisabledButton({
  disabled = false,
  'aria-disabled': ariaDisabled,
  onFocus,
  onBlur,
  onClickCapture,
}: Pick<ButtonProps, 'disabled' | 'aria-disabled' | 'onFocus' | 'onBlur' | 'onClickCapture'>) {
  const [isFocused, setIsFocused] = useState(false);
  const keepsFocus = disabled && isFocused;
  return {
    disabled: disabled && !isFocused,
    'aria-disabled': keepsFocus || ariaDisabled,
    'data-disabled': keepsFocus || undefined,
    onFocus(event: FocusEvent<HTMLButtonElement>) {
      setIsFocused(true);
      onFocus?.(event);
    },
    onBlur(event: FocusEvent<HTMLButtonElement>) {
      setIsFocused(false);
      onBlur?.(event);
    },
    onClickCapture(event: MouseEvent<HTMLButtonElement>) {
      onClickCapture?.(event);
      if (!keepsFocus) return;
      event.preventDefault();
      event.stopPropagation();
    },
  };
}
