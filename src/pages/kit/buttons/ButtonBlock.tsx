/*
 * Renders a native button whose classes combine a shared look, chosen through `LOOKS`, with
 * modifiers for its own theme and state. While it loads, a click goes to `preventDefault` instead
 * of `onClick`, which also keeps a submit button from submitting its form.
 */
import type { ReactNode, Ref } from 'react';
import { classNames } from '../utils/classNames';
import { preventDefault } from '../utils/preventDefault';
import { type ButtonLook, getButtonLook } from './buttonLook';
import { LoadingLabel } from './LoadingLabel';
import { useDisabledButton } from './useDisabledButton';
import './ButtonBlock.css';

/**
 * The values become part of a class name: "action" gives `ButtonBlock--actionTheme`. Renaming one
 * also renames the class.
 */
export const ButtonBlockTheme = {
  DEFAULT: 'default',
  PRIMARY: 'primary',
  DANGER: 'danger',
  /** Tall, with large text. */
  ACTION: 'action',
} as const;

export type ButtonBlockTheme = (typeof ButtonBlockTheme)[keyof typeof ButtonBlockTheme];

/**
 * The `Record` type makes a theme without a look a compile error.
 */
const LOOKS: Record<ButtonBlockTheme, ButtonLook> = {
  default: 'quiet',
  primary: 'main',
  danger: 'danger',
  action: 'main',
};

interface ButtonBlockProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  children?: ReactNode;
  disabled?: boolean | undefined;
  /** Replaces the label with a spinner and ignores clicks. */
  isLoading?: boolean | undefined;
  /**
   * Called without the click event.
   */
  onClick?: (() => void) | undefined;
  /**
   * Off by default, so a button inside a form does not submit it by accident.
   */
  submit?: boolean | undefined;
  theme?: ButtonBlockTheme | undefined;
}

/** A button that fills the width of its container. For a button sized by its label, use `ButtonRounded`. */
export function ButtonBlock({
  ref,
  children,
  disabled = false,
  isLoading = false,
  onClick,
  submit = false,
  theme = ButtonBlockTheme.DEFAULT,
}: ButtonBlockProps) {
  const disabledProps = useDisabledButton({ disabled });
  return (
    <button
      {...disabledProps}
      ref={ref}
      type={submit ? 'submit' : 'button'}
      className={classNames(
        getButtonLook(LOOKS[theme]),
        'ButtonBlock',
        `ButtonBlock--${theme}Theme`,
        disabled && 'ButtonBlock--disabled',
        isLoading && 'ButtonBlock--isLoading',
      )}
      onClick={isLoading ? preventDefault : () => onClick?.()}
    >
      {isLoading ? <LoadingLabel size="medium">{children}</LoadingLabel> : children}
    </button>
  );
}
