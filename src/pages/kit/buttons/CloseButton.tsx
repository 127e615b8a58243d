/*
 * Renders an icon button that closes something, named by a translated text that only screen
 * readers get, as the icon is hidden from them.
 */
import { X } from 'lucide-react';
import type { ComponentProps } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { classNames } from '../utils/classNames';
import { getButtonLook } from './buttonLook';
import './CloseButton.css';

/**
 * The component sets `type` and the content itself, so callers cannot pass them.
 */
interface CloseButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'children'> {
  size?: 'default' | 'small' | undefined;
}

export function CloseButton({ className, size = 'default', ...rest }: CloseButtonProps) {
  return (
    <button
      {...rest}
      type="button"
      className={classNames(getButtonLook('plain'), 'CloseButton', `CloseButton--${size}`, className)}
    >
      <X aria-hidden />
      <span className="u-visually-hidden">
        <FormattedMessage id="_.buttons.close" />
      </span>
    </button>
  );
}
