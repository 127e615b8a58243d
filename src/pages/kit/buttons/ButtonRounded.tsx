import { LoadingSpinnerIcon } from '../placeholders/LoadingSpinnerIcon';
import { classNames } from '../utils/classNames';
import { preventDefault } from '../utils/preventDefault';
import { BareButton, type BareButtonProps } from './BareButton';
import { type ButtonLook, getButtonLook } from './buttonLook';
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
  /** A spinner takes the place of the label, and clicks are ignored. */
  isLoading?: boolean | undefined;
  /** For "navbar" and "reminder". */
  isActive?: boolean | undefined;
  /** Submits its form. */
  submit?: boolean | undefined;
  theme?: keyof typeof LOOKS | undefined;
  size?: 'default' | 'medium' | 'small' | undefined;
  spinnerSize?: 'default' | 'small' | undefined;
}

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
      // Else the form around would be submitted once more.
      onClickNative={isLoading ? preventDefault : undefined}
    >
      {isLoading ? <LoadingSpinnerIcon size={spinnerSize === 'small' ? 'default' : 'medium'} /> : children}
    </BareButton>
  );
}
