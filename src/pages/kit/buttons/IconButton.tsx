import { classNames } from '../utils/classNames';
import { BareButton, type BareButtonProps } from './BareButton';
import { getButtonLook } from './buttonLook';
import './IconButton.css';

interface IconButtonProps extends BareButtonProps {
  'aria-label': string;
  size?: 'default' | 'small' | undefined;
  /** Highlights the button while what it controls is switched on or open. */
  isOn?: boolean | undefined;
  /** Makes the button as wide as its content, for an icon that is followed by a number. */
  hasText?: boolean | undefined;
}

/** A square button that shows only an icon. */
export function IconButton({
  size = 'default',
  isOn = false,
  hasText = false,
  className,
  ...rest
}: IconButtonProps) {
  return (
    <BareButton
      {...rest}
      className={classNames(
        getButtonLook('plain'),
        'IconButton',
        size === 'small' && 'IconButton--small',
        isOn && 'IconButton--on',
        hasText && 'IconButton--hasText',
        className,
      )}
    />
  );
}
