import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './Switch.css';

export interface SwitchProps {
  checked: boolean;
  onChange?: ((checked: boolean) => void) | undefined;
  disabled?: boolean | undefined;
  label?: string | undefined;
  /** Rendered on the knob. */
  children?: ReactNode;
  size?: 'default' | 'small' | undefined;
  /** `theme` and `color` only add class names; all variants currently look the same. */
  theme?: 'default' | 'new' | undefined;
  color?: 'notification' | undefined;
  hasMargin?: boolean | undefined;
  /** Set when the switch is inside a clickable row. */
  stopClickPropagation?: boolean | undefined;
}

export function Switch({
  checked,
  onChange,
  disabled = false,
  label,
  children,
  size = 'default',
  theme = 'default',
  color,
  hasMargin = false,
  stopClickPropagation = false,
}: SwitchProps) {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation
    <label
      className={classNames(
        'Switch',
        disabled && 'Switch--disabled',
        hasMargin && 'Switch--hasMargin',
        theme === 'new' && 'Switch--themeNew',
        color === 'notification' && 'Switch--colorNotification',
        size === 'small' && 'Switch--sizeSmall',
      )}
      title={label}
      onClick={stopClickPropagation ? (event) => event.stopPropagation() : undefined}
    >
      <input
        type="checkbox"
        role="switch"
        className="Switch__input"
        aria-label={label}
        checked={checked}
        aria-checked={checked}
        disabled={disabled}
        readOnly={!onChange}
        onChange={onChange && ((event) => onChange(event.target.checked))}
      />
      <span className="Switch__knob">{children}</span>
    </label>
  );
}
