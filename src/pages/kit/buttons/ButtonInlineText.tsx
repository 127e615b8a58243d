/*
 * Adds a theme and an optional accessory to `BareButton`, which keeps handling clicks, keys and
 * the disabled state.
 */
import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import { BareButton, type BareButtonProps } from './BareButton';
import './ButtonInlineText.css';

/**
 * The keys are also the allowed values of `theme`, so a new entry here extends the prop.
 */
const THEME_CLASSNAMES = {
  default: 'ButtonInlineText--defaultTheme',
  secondary: 'ButtonInlineText--secondaryTheme',
  plain: 'ButtonInlineText--plainTheme',
  faint: 'ButtonInlineText--faintTheme',
  'notification-bar': 'ButtonInlineText--notificationBarTheme',
  action: 'ButtonInlineText--actionTheme',
  black: 'ButtonInlineText--blackTheme',
} as const;

export interface ButtonInlineTextProps extends BareButtonProps {
  /** Rendered before the children. */
  accessory?: ReactNode;
  /**
   * Falls back to "default" when left out.
   */
  theme?: keyof typeof THEME_CLASSNAMES | undefined;
}

/** A button styled as plain text or as a bare icon. */
export function ButtonInlineText({
  accessory,
  children,
  theme = 'default',
  className,
  ...rest
}: ButtonInlineTextProps) {
  // `className` comes after the spread props, so a caller's class is added to the others and does
  // not replace them.
  return (
    <BareButton
      {...rest}
      className={classNames(
        'ButtonInlineText',
        THEME_CLASSNAMES[theme],
        !!accessory && 'ButtonInlineText--withAccessory',
        className,
      )}
    >
      {accessory}
      {children}
    </BareButton>
  );
}
