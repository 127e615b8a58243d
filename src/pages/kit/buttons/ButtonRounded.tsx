import { classNames } from '../utils/classNames';
import { preventDefault } from '../utils/preventDefault';
import { BareButton, type BareButtonProps } from './BareButton';
import { type ButtonLook, getButtonLook } from './buttonLook';
import { LoadingLabel } from './LoadingLabel';
import './ButtonRounded.css';

const LOOKS = {
  premium: 'main',
  flat: 'plain',
  float: 'plain',
  navbar: 'plain',
  notificationBar: 'quiet',
  secondary: 'quiet',
  warning: 'soft',
  error: 'danger',
  reminder: 'soft',
  login: 'main',
} as const satisfies Record<string, ButtonLook>;

export interface ButtonRoundedProps extends Omit<BareButtonProps, 'type' | 'onClickNative'> {
  /** Replaces the label with a spinner and ignores clicks. */
  isLoading?: boolean | undefined;
  /** Only affects the "navbar" and "reminder" themes. */
  isActive?: boolean | undefined;
  /** Makes this the submit button of its form. */
  submit?: boolean | undefined;
  theme?: keyof typeof LOOKS | undefined;
  size?: 'default' | 'medium' | 'small' | undefined;
  spinnerSize?: 'default' | 'small' | undefined;
}

/**
 * The default labelled button. Use `ConfirmDialogButton` in a dialog's footer and `ButtonBlock` for a
 * full-width button.
 */
export function ButtonRounded({
  children,
  className,
  onClick,
  isLoading = false,
  isActive = false,
  submit = false,
  theme = 'premium',
  size = 'default',
  spinnerSize = 'default',
  ...rest
}: ButtonRoundedProps) {
  return (
    <BareButton
      {...rest}
      type={submit ? 'submit' : 'button'}
      className={classNames(
        getButtonLook(LOOKS[theme]),
        'ButtonRounded',
        `ButtonRounded--${theme}Theme`,
        `ButtonRounded--${size}Size`,
        `ButtonRounded--${spinnerSize}Spinner`,
        isActive && `ButtonRounded--${theme}ThemeIsActive`,
        isLoading && 'ButtonRounded--isLoading',
        className,
      )}
      onClick={isLoading ? undefined : onClick}
      // Prevents a second submission of the form while loading.
      onClickNative={isLoading ? preventDefault : undefined}
    >
      {isLoading ? (
        <LoadingLabel size={spinnerSize === 'small' ? 'default' : 'medium'}>{children}</LoadingLabel>
      ) : (
        children
      )}
    </BareButton>
  );
}
