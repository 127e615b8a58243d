/*
 * Adds the main look to a native button and passes the remaining props, including ref, straight
 * through. The result of useDisabledButton must be spread after them, so that a button disabled
 * while focused gets aria-disabled instead of the native attribute.
 */
import type { MouseEventHandler, ReactNode, Ref } from 'react';
import { classNames } from '../utils/classNames';
import { getButtonLook } from './buttonLook';
import { useDisabledButton } from './useDisabledButton';

interface CtaButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  children?: ReactNode;
  onClick?: MouseEventHandler<HTMLButtonElement> | undefined;
  disabled?: boolean | undefined;
  type?: 'button' | 'submit' | undefined;
  className?: string | undefined;
}

/** The primary call-to-action button of a screen or panel. */
export function CtaButton({ type = 'button', className, ...rest }: CtaButtonProps) {
  const disabledProps = useDisabledButton(rest);
  return (
    <button
      {...rest}
      {...disabledProps}
      type={type}
      className={classNames(getButtonLook('main'), 'CtaButton', className)}
    />
  );
}
